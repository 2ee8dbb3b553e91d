/*
 * Lays out one step of a sign-up: a decorative glow behind, then a scrolling column with the top
 * bar, the logo and title, the progress bar and a card with the fields and the footer. The step
 * number comes from the caller and drives three things: the progress bar, the jump back to the
 * top, and the subject that guards the buttons against a second press. Language and theme come
 * from their hooks, and the top bar can change both.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type ComponentType, type ReactNode, useEffect, useRef } from 'react';
import { type ScrollViewInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Blur } from '@/platform/Blur';
import { Text } from '../../controls/Text';
import { FieldOrder } from '../../input/fieldOrder';
import { useI18n } from '../../language/I18nProvider';
import { pageWidths } from '../../page/pageFrame';
import { SubjectContext } from '../../page/pressGuard';
import { SteadyScroll } from '../../page/SteadyScroll';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';
import { BackButton } from '../../widgets/BackButton';
import { type RegistrationRole, registrationCopy, roleRegistrationTitle } from './registrationCopy';

type RegistrationShellProps = {
  role: RegistrationRole;
  /** The current step, counted from 1. */
  step: number;
  /**
   * The step may exceed this number: the bar then stays full.
   */
  totalSteps: number;
  /**
   * Names the progress bar. If it is missing or empty, the title of the review step is used.
   */
  sectionTitle?: string;
  children: ReactNode;
  /**
   * Drawn below the fields in the same card. It lies outside `FieldOrder`, but inside the subject
   * that changes with the step.
   */
  footer: ReactNode;
  /** Replaces leaving the screen, which the back button does by default. */
  onBack?: () => unknown;
  /** The wordmark of the product. */
  Logo: ComponentType<{ isDark: boolean; compact: boolean }>;
};

/** Page for one step of a sign-up: title, progress, the fields of the step and its buttons. */
export function RegistrationShell({
  role,
  step,
  totalSteps,
  sectionTitle,
  children,
  footer,
  onBack,
  Logo,
}: RegistrationShellProps) {
  const { language, isRTL } = useI18n();
  const { theme, isDark } = useTheme();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const page = useScrollToTopOnStep(step);
  const heading = roleRegistrationTitle(role, language);

  // The padding keeps at least 16 clear where the device reports a smaller inset. A top inset of 0
  // gives 26 and one of 47 gives 57; at the bottom, 0 gives 44 and 34 gives 62. The card pads its
  // content by 16 up to a window width of 390 and by 22 above that. `Blur` comes before the
  // content, so it lies behind the nearly opaque background.
  return (
    <View style={[styles.screen, { backgroundColor: isDark ? '#020B16' : '#F7FAFF' }]}>
      {/* Outside the scroll view, which could otherwise be scrolled sideways to the hidden part of the glow. */}
      <View style={styles.sky}>
        <View
          style={[
            styles.glow,
            isRTL ? styles.glowAtStart : styles.glowAtEnd,
            { backgroundColor: theme.tint, opacity: isDark ? 0.12 : 0.07 },
          ]}
        />
      </View>
      <SteadyScroll
        ref={page}
        hasFields
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[
          styles.content,
          { paddingTop: Math.max(insets.top, 16) + 10, paddingBottom: Math.max(insets.bottom, 16) + 28 },
        ]}
      >
        <View style={[styles.page, { maxWidth: pageWidths.column }]}>
          <TopBar onBack={onBack} />
          <View>
            <Logo isDark={isDark} compact />
            <Text role="heading" style={[styles.title, { color: theme.text }]}>
              {heading.title}
            </Text>
            <Text style={[styles.subtitle, { color: theme.textSecondary }]}>{heading.subtitle}</Text>
          </View>
          <Progress label={sectionTitle || registrationCopy(language).review} step={step} totalSteps={totalSteps} />
          <View style={[styles.card, { borderColor: theme.border }]}>
            <Blur intensity={isDark ? 18 : 30} isDark={isDark} />
            <View
              style={{
                gap: 22,
                padding: window.width <= 390 ? 16 : 22,
                backgroundColor: isDark ? 'rgba(7,20,38,0.88)' : 'rgba(255,255,255,0.90)',
              }}
            >
              {/* The button of the next step lies in the same place, so it is blocked for a moment after each step. */}
              <SubjectContext value={String(step)}>
                <FieldOrder>{children}</FieldOrder>
                {footer}
              </SubjectContext>
            </View>
          </View>
        </View>
      </SteadyScroll>
    </View>
  );
}

/** Scrolls to the top when the step changes. The button that leads to the next step stands at the end of the page. */
function useScrollToTopOnStep(step: number) {
  const page = useRef<ScrollViewInstance>(null);
  // A ref and not state, since remembering the step must not cause another render.
  const shownStep = useRef(step);
  useEffect(() => {
    // On the first run both steps are equal, so a page that has just opened is not scrolled.
    // Without this check the effect would also scroll on mount.
    if (shownStep.current === step) return;
    shownStep.current = step;
    // The jump is not animated, so the new step shows its beginning at once instead of sliding
    // past its fields.
    page.current?.scrollTo({ y: 0, animated: false });
  }, [step]);
  return page;
}

/**
 * Holds the back button and the switches for language and theme. `onBack` may be undefined, in
 * which case `BackButton` applies its own default.
 */
function TopBar({ onBack }: { onBack?: () => unknown }) {
  const { language, setLanguage } = useI18n();
  const { theme, isDark, setThemePreference } = useTheme();
  const square = [styles.square, { backgroundColor: theme.surface, borderColor: theme.border }];
  // Each switch sets the opposite of what is in use now. The language button shows the current
  // code, while the theme icon shows the mode that a press leads to: a sun while it is dark.
  return (
    <View style={styles.topBar}>
      <BackButton label={registrationCopy(language).back} onPress={onBack} style={square} />
      <View style={styles.toggles}>
        <ActionPressable label="Language" onPress={() => setLanguage(language === 'ar' ? 'en' : 'ar')} style={square}>
          <Text style={[styles.code, { color: theme.text }]}>{language.toUpperCase()}</Text>
        </ActionPressable>
        <ActionPressable label="Theme" onPress={() => setThemePreference(isDark ? 'light' : 'dark')} style={square}>
          <Ionicons name={isDark ? 'sunny-outline' : 'moon-outline'} size={20} color={theme.text} />
        </ActionPressable>
      </View>
    </View>
  );
}

function Progress({ label, step, totalSteps }: { label: string; step: number; totalSteps: number }) {
  const { theme } = useTheme();
  // Keeps the bar between empty and full. Step 2 of 5 gives 0.4 and a width of 40 %, and step 6 of
  // 5 gives 1.2, which is cut to 1. The written count is not cut.
  const share = Math.min(1, Math.max(0, step / totalSteps));
  const count = `${step} / ${totalSteps}`;
  // `accessible` joins the label, the count and the bar into one element, so a screen reader
  // announces a single progress bar with the count as its value.
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={totalSteps}
      aria-valuenow={step}
      aria-valuetext={count}
      style={styles.progress}
    >
      <View style={styles.progressRow}>
        <Text style={[styles.progressLabel, { color: theme.text }]}>{label}</Text>
        <Text style={[styles.count, { color: theme.tint }]}>{count}</Text>
      </View>
      <View style={[styles.track, { backgroundColor: theme.surfaceSecondary }]}>
        <View style={[styles.fill, { width: `${share * 100}%`, backgroundColor: theme.tint }]} />
      </View>
    </View>
  );
}

/**
 * The glow is a circle, as its radius of 170 is half its size. It reaches 180 beyond the top and
 * 120 beyond the side, and `sky` cuts off those parts. `sky` also lets touches through. `card`
 * hides its overflow so that the blur and the background follow the rounded corners, and `track`
 * does the same for the bar.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  sky: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  glow: { position: 'absolute', top: -180, width: 340, height: 340, borderRadius: 170 },
  // Both styles put the glow on the right, in Arabic too.
  glowAtStart: { start: -120 },
  glowAtEnd: { end: -120 },
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 16 },
  page: { width: '100%', gap: 22 },
  topBar: { flexDirection: 'row', justifyContent: 'space-between' },
  toggles: { flexDirection: 'row', gap: 8 },
  square: { width: 46, height: 46, borderWidth: 1, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
  code: { ...font.bold, fontSize: 12, lineHeight: 20 },
  title: { ...font.bold, fontSize: 28, lineHeight: 43 },
  subtitle: { ...font.regular, fontSize: 14, lineHeight: 23 },
  progress: { gap: 10 },
  progressRow: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  progressLabel: { ...font.semibold, flex: 1, fontSize: 13, lineHeight: 21 },
  // "2 / 5" has to read from left to right in Arabic too.
  count: { ...font.bold, fontSize: 13, lineHeight: 21, writingDirection: 'ltr' },
  track: { height: 5, borderRadius: 3, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 3 },
  card: { borderWidth: 1, borderRadius: 28, overflow: 'hidden' },
});
