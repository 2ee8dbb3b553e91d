/*
 * Shows a store its ticket figures with buttons to write or list tickets, and, as a separate
 * component, the help articles. SupportOverview derives its numbers from the tickets prop on each
 * render and keeps no state, so they follow the list that the parent passes in. Both components
 * take their wording from the copy tables by the current language and share the styles at the end.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { guidance, supportCopy } from './merchantSupport.copy';
import { countTickets, type MerchantSupportTicket } from './merchantTickets';

type SupportOverviewProps = {
  /** Undefined until the tickets have been read. */
  tickets: MerchantSupportTicket[] | undefined;
  onCreate: () => void;
  onTickets: () => void;
};

export function SupportOverview({ tickets, onCreate, onTickets }: SupportOverviewProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = supportCopy[language];
  // An undefined list leaves counts undefined and the figures show '---', whereas an empty list is
  // truthy and shows zeros. With the statuses NEW, CLOSED and one that countTickets does not name,
  // open is 1, resolved 1 and backlog 2, since backlog is everything not resolved.
  const counts = tickets && countTickets(tickets);
  const figures = [
    { label: copy.open, count: counts?.open },
    { label: copy.resolved, count: counts?.resolved },
    { label: copy.backlog, count: counts?.backlog },
    // The server does not measure response times.
    { label: copy.responseSla, count: undefined },
  ];
  const line = [styles.text, { color: theme.textSecondary }];
  return (
    <>
      <View style={styles.figures}>
        {figures.map(({ label, count }) => (
          <Card key={label} small accessible style={styles.figure}>
            <Text style={[styles.count, { color: theme.text }]}>
              {count === undefined ? '---' : formatCount(count, language)}
            </Text>
            <Text style={line}>{label}</Text>
          </Card>
        ))}
      </View>
      <Card title={copy.storeTickets}>
        <Text style={line}>{copy.statsHint}</Text>
        <Text style={line}>{copy.supportDesk}</Text>
        <View style={buttonRow}>
          <Button icon="add" label={copy.create} onPress={onCreate} style={inButtonRow(2)} />
          <Button kind="secondary" label={copy.tickets} onPress={onTickets} style={inButtonRow(2)} />
        </View>
      </Card>
    </>
  );
}

/**
 * The English title is the key in either language, so a card keeps its identity when the language
 * changes; English titles therefore have to differ from one another.
 */
export function Guidance() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = supportCopy[language];
  return (
    <>
      <Card title={copy.helpTitle} subtitle={copy.helpHint} />
      {guidance.map(({ title, summary }) => (
        <Card key={title.en} title={title[language]}>
          <Text style={[styles.text, { color: theme.textSecondary }]}>{summary[language]}</Text>
        </Card>
      ))}
    </>
  );
}

/**
 * Two figures need 130 + 10 + 130 = 270 of width to share a row; below that they wrap, and
 * flexGrow fills what is left.
 */
const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  figure: { flexGrow: 1, flexShrink: 1, flexBasis: 130, gap: 0 },
  count: { ...font.bold, fontSize: 24, lineHeight: 36 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
