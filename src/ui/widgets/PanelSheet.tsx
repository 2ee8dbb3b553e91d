import type { ReactNode } from 'react';
import type { ColorValue, StyleProp, TextStyle, ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { PanelLayer } from './PanelLayer';
import { SheetHeader } from './SheetHeader';

type PanelSheetProps = {
  visible: boolean;
  title: string;
  language: Language;
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  /** Around the sheet. */
  scrim: ColorValue;
  border: ColorValue;
  titleStyle: StyleProp<TextStyle>;
  panelStyle: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A centred sheet with a title, for work that is not to be lost by a tap beside it. */
export function PanelSheet(props: PanelSheetProps) {
  const { visible, title, language, onClose, busy = false, scrim, border, titleStyle, panelStyle, children } = props;
  const insets = useSafeAreaInsets();
  const margins = {
    paddingHorizontal: 16,
    paddingTop: Math.max(16, insets.top),
    paddingBottom: Math.max(16, insets.bottom),
  };

  function requestClose() {
    if (!busy) onClose();
  }

  return (
    <PanelLayer
      visible={visible}
      language={language}
      onRequestClose={requestClose}
      scrimStyle={[margins, { backgroundColor: scrim }]}
      panelStyle={[{ borderWidth: 1, borderColor: border }, panelStyle]}
    >
      <SheetHeader
        title={title}
        language={language}
        onClose={requestClose}
        busy={busy}
        plain
        titleStyle={titleStyle}
        style={{ borderColor: border }}
      />
      {children}
    </PanelLayer>
  );
}
