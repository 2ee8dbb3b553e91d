/*
 * Draws a centred card over a dimmed screen, with a fixed header, a scrolling middle and an
 * optional fixed footer. It keeps neither the choice nor its own visibility: the parent passes the
 * content, and removes the dialog when `onClose` is called.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { SteadyScroll } from '../page/SteadyScroll';
import { commerceBrand } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { dateTimeCopy } from './dateTimeCopy';
import { ModalLayer } from './ModalLayer';

type ChoiceDialogProps = {
  title: string;
  /**
   * Called by the close button and by a close request of the modal layer, such as the back button
   * on Android. The dialog stays until the parent stops rendering it.
   */
  onClose: () => void;
  children: ReactNode;
  /** Stays visible below the scrolling content. */
  footer?: ReactNode;
};

/**
 * Dialog for a choice in several steps, such as a date, which has to be confirmed. A tap beside it does not close it,
 * so that the choice is not lost by accident.
 */
export function ChoiceDialog({ title, onClose, children, footer }: ChoiceDialogProps) {
  const { language } = useI18n();
  // The fixed role keeps the look of the stores when the dialog is opened in another workspace.
  const { theme } = useTheme('merchant');
  const insets = useSafeAreaInsets();
  // The insets are added to the margin, so that a tall card stays clear of the system bars. An
  // inset of 24 at the top gives a padding of 36.
  const margins = { paddingTop: insets.top + 12, paddingBottom: insets.bottom + 12 };

  return (
    <ModalLayer visible animationType="fade" language={language} onRequestClose={onClose}>
      <View style={[styles.backdrop, margins]}>
        <View aria-modal role="dialog" style={[styles.card, { backgroundColor: theme.card }]}>
          <View style={styles.header}>
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
            <ActionPressable label={dateTimeCopy[language].close} onPress={onClose} style={styles.close}>
              <Ionicons name="close" size={24} color="#FFFFFF" />
            </ActionPressable>
          </View>
          <SteadyScroll style={styles.body} contentContainerStyle={styles.content}>
            {children}
          </SteadyScroll>
          {footer && <View style={[styles.footer, { borderTopColor: theme.border }]}>{footer}</View>}
        </View>
      </View>
    </ModalLayer>
  );
}

/**
 * The card grows with its content up to the height between the margins. `body` does not grow, so a
 * short dialog stays small, but it may shrink, so long content scrolls while header and footer
 * stay in view. `overflow` clips the dark header to the rounded corners. The title and the cross
 * are white in both schemes because the header is dark in both.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    backgroundColor: '#06101FB3',
  },
  card: { width: '100%', maxWidth: 460, maxHeight: '100%', borderRadius: 30, overflow: 'hidden' },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 22, backgroundColor: commerceBrand.night },
  title: { flex: 1, ...font.bold, color: '#FFFFFF', fontSize: 19, lineHeight: 29 },
  close: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: '#FFFFFF18',
  },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 18, padding: 18 },
  footer: { padding: 14, borderTopWidth: 1 },
});
