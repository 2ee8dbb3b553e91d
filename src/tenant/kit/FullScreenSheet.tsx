import { useIsFocused } from 'expo-router';
import { Sheet, type SheetProps } from '@/ui/controls/Sheet';

type FullScreenSheetProps = Pick<SheetProps, 'visible' | 'title' | 'onClose' | 'busy' | 'children'>;

/**
 * For work that needs all the room there is, over the list that it belongs to. Whoever goes elsewhere, such as to the
 * order that a message tells of, finds it again on the way back; what is typed there has to be kept outside of it.
 */
export function FullScreenSheet({ visible, ...sheet }: FullScreenSheetProps) {
  const isFocused = useIsFocused();
  return <Sheet {...sheet} visible={visible && isFocused} place="screen" ownScroll />;
}
