/*
 * Shows a card with a headline and one large number for the driver's workload. `workspace.busy`
 * selects the headline, the list that is counted and the unit below the number, so the three
 * cannot contradict each other. The feed serves only to decide whether the number can be shown
 * yet.
 */
import { StyleSheet, View } from 'react-native';
import { hasFailed } from '@/core/queryCache';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import type { useDriverMissions } from '../missions.queries';
import type { driverWorkspace } from './missionModel';
import { missionsCopy } from './missions.copy';

type WorkTodayProps = { feed: ReturnType<typeof useDriverMissions>; workspace: ReturnType<typeof driverWorkspace> };

/** The number of missions to carry out, or of offers to choose from. */
export function WorkToday({ feed, workspace }: WorkTodayProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const signals = useStatusColors();
  const copy = missionsCopy[language];
  // With `busy` set, two active and five available missions, the card shows 2; without it, the
  // same lists give 5.
  const { active, available, busy } = workspace;
  // Before the first answer, a 0 would read as "no missions", so a dash stands in its place. A
  // failed read also ends the wait, and the card then shows the length of whatever the workspace
  // holds.
  const isKnown = feed.data !== undefined || hasFailed(feed);

  return (
    <Card style={styles.card}>
      <View style={styles.texts}>
        <Text style={[styles.caption, { color: theme.textSecondary }]}>{copy.overview}</Text>
        <Text style={[styles.headline, { color: theme.text }]}>{busy ? copy.oneMission : copy.chooseNext}</Text>
      </View>
      <View style={styles.counter}>
        <Text style={[styles.count, { color: signals.info }]}>
          {isKnown ? formatCount((busy ? active : available).length, language) : '—'}
        </Text>
        <Text style={[styles.caption, { color: theme.textSecondary }]}>
          {busy ? copy.activeUnit : copy.availableUnit}
        </Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1, gap: 2 },
  caption: { ...font.medium, fontSize: 14, lineHeight: 23 },
  headline: { ...font.bold, fontSize: 18, lineHeight: 28 },
  counter: { alignItems: 'center' },
  count: { ...font.bold, fontSize: 32, lineHeight: 42 },
});
