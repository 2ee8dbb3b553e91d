import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { useIsLowWindow } from '../bottomInset';
import { useI18n } from '../language/I18nProvider';
import { SteadyScroll } from '../page/SteadyScroll';
import { commerceRadius, commerceShadows } from '../theme/commerceTokens';
import { useTheme } from '../theme/useTheme';
import { ModalLayer } from '../widgets/ModalLayer';
import { BackdropShield } from '../widgets/PressShield';
import { SheetHeader } from '../widgets/SheetHeader';

export type SheetProps = {
  visible: boolean;
  title: string;
  /** Small text above the title, such as the kind of record, when the title is the record's name. */
  eyebrow?: string;
  /**
   * Called by the close button, the back button and a tap beside the sheet. The sheet stays open until `visible` is
   * false.
   */
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  /**
   * 'edge': at the bottom of the screen; a tap beside it closes it. 'middle': a panel that such a tap leaves open, so
   * that no typed text is lost. 'screen': fills the screen, for work that needs the room.
   */
  place?: 'edge' | 'middle' | 'screen';
  /** For content that scrolls by itself, such as a long list. */
  ownScroll?: boolean;
  /** Names the step that is shown, in a sheet with several steps. A new step is scrolled to its top. */
  step?: string;
  /** Stays visible below the scrolling content. In a low window it scrolls at the end of the content instead. */
  footer?: ReactNode;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  children: ReactNode;
};

/**
 * A sheet over its screen, with a title and a close button. The return key moves through its fields only. It is hidden
 * and unmounted while another screen is in front, so typed text has to be kept in a state outside the sheet.
 */
export function Sheet({
  visible,
  title,
  eyebrow,
  onClose,
  busy = false,
  place = 'edge',
  ownScroll = false,
  step,
  footer,
  style,
  titleStyle,
  children,
}: SheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const isLow = useIsLowWindow();
  const isFixed = footer != null && (ownScroll || !isLow);
  const isAtEdge = place === 'edge';
  const isInMiddle = place === 'middle';
  const close = () => {
    if (!busy) onClose();
  };
  const around = {
    edge: { backgroundColor: theme.overlay, paddingTop: top + 16 },
    middle: { paddingTop: Math.max(16, top), paddingBottom: Math.max(16, bottom) },
    screen: { paddingTop: top, paddingBottom: ownScroll ? 0 : bottom, backgroundColor: theme.background },
  }[place];
  const colors = { backgroundColor: theme.card, borderColor: theme.border };

  return (
    <ModalLayer
      visible={visible}
      animationType={isInMiddle ? 'fade' : 'slide'}
      language={language}
      onRequestClose={close}
    >
      <KeyboardAvoidingView behavior="height" style={[styles.around, styles[place], around]}>
        {/* A tap beside the sheet closes it. Screen readers use the close button instead. */}
        {isAtEdge && (
          <Pressable
            testID="sheet-backdrop"
            accessible={false}
            focusable={false}
            onPress={close}
            style={StyleSheet.absoluteFill}
          />
        )}
        <BackdropShield />
        <View
          role="dialog"
          aria-modal
          style={[
            styles.sheet,
            isAtEdge && [styles.atEdge, commerceShadows.modal, colors, { paddingBottom: Math.max(20, bottom) }],
            isInMiddle && [styles.inMiddle, colors],
            place === 'screen' && styles.wholeScreen,
            style,
          ]}
        >
          {isAtEdge && <View style={[styles.handle, { backgroundColor: theme.border }]} />}
          <SheetHeader
            title={title}
            eyebrow={eyebrow}
            language={language}
            busy={busy}
            titleStyle={titleStyle}
            onClose={close}
            plain={isInMiddle}
            style={isInMiddle && { borderColor: theme.border }}
          />
          {ownScroll ? (
            children
          ) : (
            <SteadyScroll key={step} style={styles.body} contentContainerStyle={styles.content}>
              {children}
              {!isFixed && footer}
            </SteadyScroll>
          )}
          {isFixed && <View style={[styles.footer, { borderTopColor: theme.border }]}>{footer}</View>}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  around: { flex: 1, alignItems: 'center' },
  edge: { justifyContent: 'flex-end' },
  middle: { justifyContent: 'center', paddingHorizontal: 16, backgroundColor: '#030B19AA' },
  screen: { justifyContent: 'flex-start' },
  sheet: { width: '100%' },
  atEdge: {
    maxWidth: 620,
    maxHeight: '90%',
    borderWidth: 1,
    borderTopStartRadius: commerceRadius.modal,
    borderTopEndRadius: commerceRadius.modal,
  },
  inMiddle: { maxWidth: 840, maxHeight: '90%', borderWidth: 1, borderRadius: 24, overflow: 'hidden' },
  wholeScreen: { flex: 1 },
  handle: { alignSelf: 'center', width: 36, height: 4, marginTop: 10, borderRadius: 2 },
  body: { flexShrink: 1 },
  content: { gap: 16, padding: 20 },
  footer: { gap: 12, padding: 20, borderTopWidth: 1 },
});
