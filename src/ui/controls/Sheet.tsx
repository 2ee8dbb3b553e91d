import { useIsFocused } from 'expo-router';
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
import { SheetHeader } from '../widgets/SheetHeader';

export type SheetProps = {
  visible: boolean;
  title: string;
  /** A few words above the title, for a sheet that is called by the name of what it shows. */
  eyebrow?: string;
  /** Asked for by every way out. The sheet stays until `visible` is false. */
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  /**
   * At the lower edge, a tap beside the sheet closes it. A panel in the middle is for work that is not to be lost by a
   * slip, and a whole screen for work that needs the room.
   */
  place?: 'edge' | 'middle' | 'screen';
  /** The content scrolls by itself, such as a long list. */
  ownScroll?: boolean;
  /** Where one sheet leads through several steps, each begins at its top. */
  step?: string;
  /** Stays in view below the content. On a phone on its side there is no room for both: it ends the content there. */
  footer?: ReactNode;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  children: ReactNode;
};

/**
 * Over the screen that it belongs to, with a title and the way out. Its fields are a form of their own. Whoever goes
 * elsewhere, such as to the order that a message tells of, finds it again on the way back: what is typed there has to be
 * kept outside of it.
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
  const isInFront = useIsFocused();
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
      visible={visible && isInFront}
      animationType={isInMiddle ? 'fade' : 'slide'}
      language={language}
      onRequestClose={close}
    >
      <KeyboardAvoidingView behavior="height" style={[styles.around, styles[place], around]}>
        {/* Screen readers have the close button for this. */}
        {isAtEdge && (
          <Pressable testID="sheet-backdrop" accessible={false} onPress={close} style={StyleSheet.absoluteFill} />
        )}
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
