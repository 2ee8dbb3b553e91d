/*
 * Lays out a notification in a modal sheet, with a fixed bar above, a scrolling middle and a fixed
 * button below. It reads and sends nothing: its props bring the results of three separate jobs,
 * namely reading the notification, reading the record it is about, and marking it as read. Each
 * has its own failure and its own retry, so one can fail while the others stay on view. The size
 * of the window decides between a sheet at the bottom and a panel in the middle.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { localeArrow } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { commerceBrand, commerceRadius, commerceShadows, commerceSpace, commerceType } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { BackdropShield } from '@/ui/widgets/PressShield';
import { categoryCopy, notificationCategory } from './categories';
import { FactTiles, StatusHistory } from './FactTiles';
import { NotificationHero } from './NotificationHero';
import { notificationDetailsCopy } from './notificationDetails.copy';
import type { InboxNotification } from './notifications';
import type { LabelledField, TimelineEntry } from './relatedFacts';

type NotificationDetailsProps = {
  visible: boolean;
  language: Language;
  /**
   * Can be there while its detail is still being read or has failed. The sheet then shows both,
   * the notification and the spinner or notice.
   */
  event: InboxNotification | undefined;
  onClose: () => void;
  detailPending: boolean;
  detailError: boolean;
  onRetryDetail: () => unknown;
  /** State of the read of the record that the notification is about. */
  contextPending: boolean;
  /**
   * Has no effect together with `contextRefusal`, which takes its place.
   */
  contextError: boolean;
  /** Why the user can never see the record. Nothing is retried then. */
  contextRefusal: string | undefined;
  onRetryContext: () => unknown;
  /** Whether marking the notification as read has failed. */
  readError: boolean;
  onRetryRead: () => unknown;
  /**
   * An empty list leaves out the whole section with its title, and the same goes for `timeline`.
   */
  fields: LabelledField[];
  timeline: TimelineEntry[];
  /**
   * Whether opening the record has failed. The notice that tells so calls `onAction` again.
   */
  navigationError: boolean;
  /** Opens the record. Without an `actionLabel`, the button closes the sheet instead. */
  onAction: () => unknown;
  actionLabel: string | undefined;
};

const WIDE_FROM = 720;
const SHORT_BELOW = 560;

/** A notification in a sheet: at the bottom of a phone, and in the middle of a wide or low window. */
export function NotificationDetails(props: NotificationDetailsProps) {
  const { visible, language, event, onClose, fields, timeline } = props;
  const { theme, isDark } = useTheme();
  const { width, height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const copy = notificationDetailsCopy[language];

  const isWide = width >= WIDE_FROM;
  // A phone of 390 × 844 gets the sheet at the bottom. Turned to 844 × 390 it is wide as well as
  // short, and gets the panel in the middle.
  const isShort = height < SHORT_BELOW;
  const isCentred = isWide || isShort;
  // A width of 390 gives 374, which leaves 8 on either side. A width of 800 gives the full 640.
  const panelWidth = Math.min(640, width - (isWide ? 48 : 16));
  // The button says "Retry" unless a caller names the action, as the notice about the read state
  // does with its own label.
  const notice = (title: string, onRetry: () => unknown, retry = copy.retry) => (
    <FailureNotice title={title} retry={retry} onRetry={onRetry} />
  );
  const loading = (label: string, size: 'large' | 'small') => (
    <View role="status" style={styles.loading}>
      <ActivityIndicator size={size} color={theme.tint} />
      <Text style={[styles.body, { color: theme.textSecondary }]}>{label}</Text>
    </View>
  );

  // The bottom inset is used up in one place only: by the backdrop if the panel is centred,
  // otherwise by the footer, so that the colour of the sheet reaches the edge of the screen. The
  // 24 taken off the height are the 12 above and the 12 below a centred panel. The closing
  // `Pressable` has to come before the panel, as later siblings lie on top and take the touches
  // inside it. The notice for a failed opening stands outside the `event` block, so it doesn't
  // depend on the notification being there.
  return (
    <ModalLayer visible={visible} animationType="fade" language={language} onRequestClose={onClose}>
      <View
        style={[
          styles.backdrop,
          {
            backgroundColor: isDark ? 'rgba(2,11,22,0.82)' : 'rgba(7,20,38,0.58)',
            paddingTop: insets.top + 12,
            paddingBottom: isCentred ? insets.bottom + 12 : 0,
            justifyContent: isCentred ? 'center' : 'flex-end',
          },
        ]}
      >
        {/* A tap beside the sheet closes it. Screen readers use the close button instead. */}
        <Pressable
          testID="notification-backdrop"
          accessible={false}
          focusable={false}
          onPress={onClose}
          style={StyleSheet.absoluteFill}
        />
        <BackdropShield />
        <View
          accessibilityViewIsModal
          style={[
            styles.panel,
            isCentred && styles.centred,
            commerceShadows.modal,
            {
              width: panelWidth,
              maxHeight: height - insets.top - insets.bottom - 24,
              backgroundColor: theme.card,
              borderColor: theme.cardBorder,
            },
          ]}
        >
          <View style={[styles.topBar, { borderColor: theme.cardBorder }]}>
            <View style={styles.dot} />
            <Text role="heading" style={[styles.heading, { color: theme.text }]}>
              {copy.title}
            </Text>
            <ActionPressable
              label={copy.close}
              onPress={onClose}
              style={[styles.close, { backgroundColor: theme.surfaceSecondary }]}
            >
              <Ionicons name="close" size={21} color={theme.text} />
            </ActionPressable>
          </View>

          <SteadyScroll style={styles.scroll} contentContainerStyle={styles.content}>
            {props.detailPending && loading(copy.loading, 'large')}
            {props.detailError && notice(copy.failed, props.onRetryDetail)}
            {event && (
              <>
                <NotificationHero event={event} language={language} isShort={isShort} />
                {props.readError && notice(copy.readFailed, props.onRetryRead, copy.markRead)}
                {props.contextPending && loading(copy.loadingRelated, 'small')}
                {props.contextRefusal && (
                  <Text role="alert" style={[styles.body, { color: theme.textSecondary }]}>
                    {props.contextRefusal}
                  </Text>
                )}
                {props.contextError && !props.contextRefusal && notice(copy.relatedFailed, props.onRetryContext)}
                {fields.length > 0 && (
                  <FactTiles
                    title={copy.related}
                    icon={categoryCopy[notificationCategory(event)].icon}
                    fields={fields}
                    language={language}
                    panelWidth={panelWidth}
                  />
                )}
                {timeline.length > 0 && <StatusHistory title={copy.history} timeline={timeline} language={language} />}
              </>
            )}
            {props.navigationError && notice(copy.openFailed, props.onAction)}
          </SteadyScroll>

          <View
            style={[
              styles.footer,
              { borderColor: theme.cardBorder, paddingBottom: isCentred ? 16 : Math.max(16, insets.bottom) },
            ]}
          >
            <FooterButton {...props} />
          </View>
        </View>
      </View>
    </ModalLayer>
  );
}

/**
 * The label, the colours, the arrow and the effect of the button all hang on `actionLabel`, so
 * they can't disagree. Without it this is a second way to close the sheet.
 */
function FooterButton({ language, actionLabel, onAction, onClose }: NotificationDetailsProps) {
  const { theme } = useTheme();
  const label = actionLabel ?? notificationDetailsCopy[language].close;
  const ink = actionLabel ? commerceBrand.onPrimary : theme.text;
  // While the action runs, a spinner stands before the label and the arrow after it goes away.
  return (
    <ActionPressable
      testID="notification-details-action"
      label={label}
      onPress={actionLabel ? onAction : onClose}
      style={[styles.action, { backgroundColor: actionLabel ? commerceBrand.primary : theme.surfaceSecondary }]}
      blockedStyle={styles.busy}
    >
      {({ busy }) => (
        <>
          {busy && <ActivityIndicator size="small" color="#FFFFFF" />}
          <Text style={[styles.actionLabel, { color: ink }]}>{label}</Text>
          {actionLabel && !busy && <Ionicons name={localeArrow(language)} size={18} color={ink} />}
        </>
      )}
    </ActionPressable>
  );
}

const { lg, md, sm } = commerceSpace;

/**
 * `scroll` may shrink, so a long text scrolls within the greatest height of the panel while the
 * bar and the footer stay in view. `panel` rounds only its upper corners, for a sheet that touches
 * the lower edge, and `centred` adds the lower ones. `overflow` clips the bar and the footer to
 * those corners.
 */
const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center' },
  panel: {
    borderWidth: 1,
    borderTopStartRadius: commerceRadius.modal,
    borderTopEndRadius: commerceRadius.modal,
    overflow: 'hidden',
  },
  centred: { borderRadius: commerceRadius.modal },
  topBar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sm,
    paddingHorizontal: lg,
    paddingVertical: sm,
    borderBottomWidth: 1,
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: commerceBrand.primary },
  heading: { ...font.semibold, flex: 1, fontSize: 16, lineHeight: 26 },
  close: { alignItems: 'center', justifyContent: 'center', borderRadius: commerceRadius.medium },
  scroll: { flexShrink: 1 },
  content: { gap: lg, padding: lg },
  loading: { alignItems: 'center', justifyContent: 'center', gap: sm, paddingVertical: md },
  body: { ...font.regular, ...commerceType.secondary, textAlign: 'center' },
  footer: { paddingTop: md, paddingHorizontal: lg, borderTopWidth: 1 },
  action: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sm,
    paddingHorizontal: lg,
    paddingVertical: sm,
    borderRadius: commerceRadius.large,
  },
  busy: { opacity: 0.7 },
  actionLabel: { ...font.semibold, flexShrink: 1, fontSize: 15, lineHeight: 24, textAlign: 'center' },
});
