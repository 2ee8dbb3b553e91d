import { Sheet, type SheetProps } from '@/ui/controls/Sheet';

type FullScreenSheetProps = Pick<SheetProps, 'visible' | 'title' | 'eyebrow' | 'onClose' | 'busy' | 'children'>;

/** A sheet over the whole screen, for forms and long lists. */
export function FullScreenSheet(sheet: FullScreenSheetProps) {
  return <Sheet {...sheet} place="screen" ownScroll />;
}
