import { Sheet, type SheetProps } from '@/ui/controls/Sheet';

type FullScreenSheetProps = Pick<SheetProps, 'visible' | 'title' | 'eyebrow' | 'onClose' | 'busy' | 'children'>;

/** For work that needs all the room there is, over the list that it belongs to. */
export function FullScreenSheet(sheet: FullScreenSheetProps) {
  return <Sheet {...sheet} place="screen" ownScroll />;
}
