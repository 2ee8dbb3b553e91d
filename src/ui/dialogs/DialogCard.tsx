/*
 * Draws one dialog request as a card over a blurred backdrop and sees it through to its end.
 * Texts, colour and buttons are worked out from the request while rendering, and useDialogMotion
 * supplies the moving styles and the two ways out, one after a dismissal and one after an answer.
 * Dismissal and buttons share the isClosing ref, so the first of them to arrive decides and later
 * ones are ignored. The card does not remove itself: it hands on onGone, and the owner of the
 * queue then unmounts it.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type ComponentRef, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Blur } from '@/platform/Blur';
import { screenReader } from '@/platform/screenReader';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { SteadyScroll } from '../page/SteadyScroll';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { buttonRow, inButtonRow } from '../widgets/buttonRow';
import { BackdropShield, useShieldedLayer } from '../widgets/PressShield';
import { DialogButton } from './DialogButton';
import { premiumDialogCopy, resolveLocalizedValue } from './dialogCopy';
import { inferVariant, isDismissable, variantPalette } from './dialogLook';
import { type PremiumDialogButton, type PremiumDialogRequest, premiumAlert } from './premiumDialog';
import { useDialogMotion } from './useDialogMotion';

/**
 * The modal around the card calls these: announce when it is shown, dismiss when it is asked to
 * close.
 */
export type DialogCardHandle = { announce: () => void; dismiss: () => void };

type DialogCardProps = {
  ref: Ref<DialogCardHandle>;
  request: PremiumDialogRequest;
  reduceMotion: boolean;
  /**
   * Has to take this request out of the queue. It is passed to the closing motion, or called at
   * once if the action of a button fails.
   */
  onGone: () => void;
};

// An empty label is drawn as "OK".
const okButton: PremiumDialogButton[] = [{ text: '' }];

/** One dialog with its backdrop. Each dialog is a new instance, so no state passes from one to the next. */
export function DialogCard({ ref, request, reduceMotion, onGone }: DialogCardProps) {
  const { language } = useI18n();
  const { theme, isDark, driverSurface } = useTheme();
  const insets = useSafeAreaInsets();
  const copy = premiumDialogCopy[language];
  const { options } = request;
  // An empty list counts as no list, so there is at least one button to press. The default lives
  // outside the component, which keeps its button the same object on every render, as the
  // comparison with busyButton needs.
  const buttons = request.buttons?.length ? request.buttons : okButton;

  // A missing text becomes an empty string, and an empty message or detail is not drawn at all.
  const title = resolveLocalizedValue(request.title, language);
  const message = resolveLocalizedValue(request.message, language);
  const detail = resolveLocalizedValue(options?.detail, language);
  const { color, icon } = variantPalette(inferVariant(request), isDark);

  // The modal layer stays open between two dialogs, so each new dialog has to block touches by itself.
  useShieldedLayer(true);

  const titleLine = useRef<ComponentRef<typeof Text>>(null);
  const motion = useDialogMotion(reduceMotion, () => {
    if (titleLine.current) screenReader.focus(titleLine.current);
    announce();
  });
  // Set in the press itself: a second tap can arrive before the buttons are drawn as disabled.
  const isClosing = useRef(false);
  const [busyButton, setBusyButton] = useState<PremiumDialogButton>();
  const isBusy = busyButton !== undefined;
  const canDismiss = isDismissable(request);

  function announce() {
    if (title) screenReader.announce(title);
  }

  function dismiss() {
    // Nothing happens for a request that only its buttons may close, nor while an action runs or
    // the card is already on its way out.
    if (!canDismiss || isClosing.current) return;
    isClosing.current = true;
    motion.afterDismissal(onGone);
  }

  async function answer(button: PremiumDialogButton) {
    if (isClosing.current) return;
    isClosing.current = true;
    setBusyButton(button);
    try {
      // The await sits inside the try, so an action that throws at once and one whose promise
      // rejects end in the same catch. A button without an action goes straight on to the closing.
      await button.onPress?.();
    } catch {
      // Skips the closing motion. The error dialog joins the end of the queue: if A fails while B
      // waits, B is shown next and the error after it.
      onGone();
      premiumAlert(copy.genericTitle, copy.genericBody, undefined, { variant: 'error' });
      return;
    }
    // Ends only the busy look. isClosing stays true, so a press during the closing motion cannot
    // run an action again.
    setBusyButton(undefined);
    motion.afterAnswer(onGone);
  }

  // Without a dependency list the handle is renewed on each render, so a call from the modal sees
  // the current canDismiss.
  useImperativeHandle(ref, () => ({ announce, dismiss }));

  // The larger value wins: an inset of 47 gives a padding of 47, an inset of 0 gives 20.
  const margins = { paddingTop: Math.max(insets.top, 20), paddingBottom: Math.max(insets.bottom, 20) };
  return (
    <Animated.View style={[styles.layer, motion.fade]}>
      <Blur intensity={18} isDark={isDark} />
      <Pressable
        role="button"
        aria-label={copy.cancel}
        aria-disabled={!canDismiss || isBusy}
        disabled={!canDismiss || isBusy}
        onPress={dismiss}
        style={[styles.backdrop, { backgroundColor: isDark ? 'rgba(0,7,18,0.70)' : 'rgba(5,20,45,0.42)' }]}
      />
      <BackdropShield />
      <View style={[styles.place, margins]}>
        <Animated.View
          style={[
            styles.card,
            { backgroundColor: cardBackground(isDark, driverSurface), borderColor: theme.border },
            motion.place,
          ]}
        >
          <View style={[styles.accent, { backgroundColor: color }]} />
          <SteadyScroll style={styles.texts} alwaysBounceVertical={false}>
            <View style={[styles.badge, { backgroundColor: `${color}18`, borderColor: `${color}38` }]}>
              <Ionicons name={options?.icon ?? icon} size={24} color={color} />
            </View>
            <Text ref={titleLine} role="heading" style={[styles.title, { color: theme.text }]}>
              {title}
            </Text>
            {message ? (
              <Text style={[styles.message, driverSurface && styles.roadMessage, { color: theme.textSecondary }]}>
                {message}
              </Text>
            ) : null}
            {detail ? <Text style={[styles.detail, { color: theme.textSecondary }]}>{detail}</Text> : null}
          </SteadyScroll>
          <View style={[buttonRow, styles.buttons]}>
            {buttons.map((button) => (
              <DialogButton
                key={button.text}
                button={button}
                isBusy={busyButton === button}
                disabled={isBusy}
                onPress={() => answer(button)}
                style={inButtonRow(buttons.length)}
              />
            ))}
          </View>
        </Animated.View>
      </View>
    </Animated.View>
  );
}

/**
 * On the driver surface the card is opaque. Elsewhere a little of the backdrop shows through: 4
 * percent in dark mode, 3 in light.
 */
function cardBackground(isDark: boolean, driverSurface: boolean): string {
  if (driverSurface) return isDark ? '#071426' : '#FFFFFF';
  return isDark ? 'rgba(7,20,38,0.96)' : 'rgba(255,255,255,0.97)';
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  backdrop: StyleSheet.absoluteFill,
  place: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 20, pointerEvents: 'box-none' },
  card: {
    width: '100%',
    maxWidth: 440,
    maxHeight: '100%',
    paddingHorizontal: 22,
    paddingTop: 24,
    paddingBottom: 20,
    borderRadius: 26,
    borderWidth: 1,
    overflow: 'hidden',
    boxShadow: '0 18px 32px rgba(0,0,0,0.28)',
  },
  accent: { position: 'absolute', top: 0, start: 28, end: 28, height: 2 },
  // A long text scrolls; the buttons stay in reach.
  texts: { flexGrow: 0, flexShrink: 1 },
  badge: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 18,
    borderRadius: 16,
    borderWidth: 1,
  },
  title: { ...font.bold, fontSize: 20, lineHeight: 27 },
  message: { marginTop: 8, ...font.regular, fontSize: 14, lineHeight: 21 },
  // A driver reads it at arm's length.
  roadMessage: { fontSize: 16, lineHeight: 26 },
  detail: { marginTop: 8, ...font.regular, fontSize: 12, lineHeight: 18 },
  buttons: { marginTop: 22 },
});
