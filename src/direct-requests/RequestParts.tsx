/*
 * Shared parts for showing direct requests: counters, tags, labelled values and a row for lists.
 * They take a request and turn its states and total into words of the current language, without
 * reading or changing anything on a server. Tags and rows ask the same isQuoted, so that a row
 * cannot say there is no quote yet while its tags speak of approval.
 */
import { StyleSheet, View } from 'react-native';
import type { DirectRequest } from '@/business/directRequests/directRequest';
import { Card } from '@/ui/controls/Card';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { isOneWord, localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import {
  directRequestsCopy,
  localizeApprovalState,
  localizeDirectRequestAccounting,
  localizeDirectRequestCod,
  localizeDirectRequestStatus,
} from './directRequests.copy';

/** Counters of requests by stage, without figures until the list has been read. */
type Count = { label: string; count: number | undefined; tone?: 'warning' | 'info' | 'success' };

/**
 * Lays the counters out as small cards that wrap. An undefined count shows a dash and 0 shows as a
 * figure, so "not read yet" cannot be taken for "none". The label is also the key, so two counters
 * must not share one. A counter without a tone takes the tint of the theme.
 */
export function SummaryCards({ counts }: { counts: Count[] }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const tones = useStatusColors();
  return (
    <View style={styles.counts}>
      {counts.map(({ label, count, tone }) => (
        <Card key={label} accessible small style={styles.count}>
          <Text style={[styles.figure, { color: tone ? tones[tone] : theme.tint }]}>
            {count === undefined ? '—' : formatCount(count, language)}
          </Text>
          <Text style={[styles.quiet, { color: theme.textSecondary }]}>{label}</Text>
        </Card>
      ))}
    </View>
  );
}

/**
 * Turns each kind of state into its text. The keys make up the type Aspect, so an entry added here
 * does not compile until looks has a colour for it.
 */
const aspects = {
  status: (request: DirectRequest, language: 'ar' | 'en') => localizeDirectRequestStatus(request.status, language),
  approval: (request: DirectRequest, language: 'ar' | 'en') =>
    localizeApprovalState(request.customerApprovalState, language),
  accounting: (request: DirectRequest, language: 'ar' | 'en') =>
    localizeDirectRequestAccounting(request.accountingStatus, language),
  cash: (request: DirectRequest, language: 'ar' | 'en') =>
    localizeDirectRequestCod(request.codCollectionStatus, language),
};
type Aspect = keyof typeof aspects;

/**
 * The colour follows the kind of state and not its value: the cash tag looks like a success
 * whatever its text says, so the words have to carry the meaning.
 */
const looks: Record<Aspect, BadgeProps['variant']> = {
  status: 'info',
  approval: 'warning',
  accounting: 'neutral',
  cash: 'success',
};

/**
 * Whether the request has a price. The server may send a total of 0 before there is a quote, so a total of 0 counts only
 * once the customer was asked to approve it.
 */
const isQuoted = ({ quotedTotal, customerApprovalState }: DirectRequest) =>
  customerApprovalState !== 'NOT_REQUESTED' || (quotedTotal !== undefined && quotedTotal.minor > 0);

/** Tags for the states of a request, each kind of state in a colour of its own. */
export function RequestTags({ request, show }: { request: DirectRequest; show: Aspect[] }) {
  const { language } = useI18n();
  // Nobody can approve anything before there is a price.
  const shown = isQuoted(request) ? show : show.filter((aspect) => aspect !== 'approval');
  // Tags keep the order of show, and each aspect may be listed once, as it is the key. Before
  // there is a price, ['status', 'approval'] leaves the status alone.
  return (
    <View style={styles.tags}>
      {shown.map((aspect) => (
        <Badge key={aspect} size="md" variant={looks[aspect]} label={aspects[aspect](request, language)} />
      ))}
    </View>
  );
}

type InfoRowProps = { label: string; value: string; strong?: boolean };

/**
 * Label and value form one accessible element, so they are read out together. A value of one word
 * is passed as fits, since it has no space at which to break. The strong style comes after the
 * usual one and overrides it, which raises the font size from 15 to 17.
 */
export function InfoRow({ label, value, strong = false }: InfoRowProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View accessible>
      <Text style={[styles.quiet, { color: theme.textSecondary }]}>{label}</Text>
      <Text fits={isOneWord(value)} style={[styles.value, strong && styles.strong, { color: theme.text }]}>
        {localeValue(value, language)}
      </Text>
    </View>
  );
}

type RequestRowProps = {
  request: DirectRequest;
  /** A line below the title. */
  note: string;
  /** A second line below the title, such as the address. */
  detail?: string;
  /**
   * The states to show as tags, in this order; approval is left out while there is no price.
   */
  show: Aspect[];
  onPress: () => unknown;
};

/**
 * The whole row is one button, named by title and total. Note, detail and tags are not part of
 * that name, so whatever must be heard in a list belongs in the title or the total.
 */
export function RequestRow({ request, note, detail, show, onPress }: RequestRowProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const quiet = [styles.quiet, { color: theme.textSecondary }];
  const { quotedTotal } = request;
  // Both conditions are needed. The total is an object, so one of 0 is truthy, and isQuoted holds
  // it back until approval was asked for; after that, 0 is shown as a real price. The other way
  // round, a request can count as quoted by its approval state and still lack a total, and then it
  // also reads as not quoted yet.
  const total =
    quotedTotal && isQuoted(request) ? formatMoney(quotedTotal, language) : directRequestsCopy[language].noQuoteYet;
  return (
    <ActionPressable label={`${request.title}, ${total}`} onPress={onPress} pressedStyle={styles.pressed}>
      <Card style={styles.row}>
        <View style={styles.line}>
          <View style={styles.words}>
            <Text numberOfLines={1} style={[styles.title, { color: theme.text }]}>
              {request.title}
            </Text>
            <DottedText style={quiet}>{note}</DottedText>
          </View>
          <Text style={[styles.total, { color: theme.text }]}>{total}</Text>
        </View>
        {detail ? (
          <Text numberOfLines={2} style={quiet}>
            {detail}
          </Text>
        ) : null}
        <RequestTags request={request} show={show} />
      </Card>
    </ActionPressable>
  );
}

/**
 * Counters start from a width of 140 and grow. With the gap of 10, two share a row from 290 on
 * (140 + 10 + 140) and three from 440; below that they wrap.
 */
const styles = StyleSheet.create({
  counts: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  count: { flexGrow: 1, flexShrink: 1, flexBasis: 140, gap: 0 },
  figure: { ...font.bold, fontSize: 24, lineHeight: 36 },
  quiet: { ...font.regular, fontSize: 13, lineHeight: 21 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  value: { ...font.medium, fontSize: 15, lineHeight: 25 },
  strong: { ...font.bold, fontSize: 17, lineHeight: 28 },
  row: { gap: 10 },
  pressed: { opacity: 0.96 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: 12 },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },
  title: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  total: { ...font.semibold, fontSize: 14, lineHeight: 26 },
});
