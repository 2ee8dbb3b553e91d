/*
 * Renders the row of tabs above the mission list, each with its label and the number of orders in
 * its list. The component keeps no state: the parent passes the lists and the chosen tab, and
 * learns of a press through `onChoose`.
 */
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { driverPresentation } from '@/ui/widgets/pagePresentation';
import { missionTabLabels } from './missions.copy';

const { info, white } = baseColors;

/**
 * The order here is the order on the screen. `as const` keeps the literal names, without which the
 * type below would be just `string`.
 */
const tabs = ['available', 'active', 'pickedUp', 'completed', 'rejected'] as const;
/**
 * Derived from the array, so a tab added there also requires a list of that name in `lists`.
 */
export type MissionTab = (typeof tabs)[number];

type MissionTabsProps = { lists: Record<MissionTab, Order[]>; chosen: MissionTab; onChoose: (tab: MissionTab) => void };

export function MissionTabs({ lists, chosen, onChoose }: MissionTabsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map((tab) => {
        const isChosen = tab === chosen;
        const label = missionTabLabels[language][tab];
        // An empty list shows a zero; its tab stays visible and can be pressed. The count is also
        // part of the accessible name, as in "Available, 0".
        const count = formatCount(lists[tab].length, language);
        // The border is kept on the chosen tab, in the color of its fill. Dropping it would make
        // the tab smaller and shift its neighbors at each choice.
        const colors = isChosen
          ? { backgroundColor: info, borderColor: info }
          : { backgroundColor: theme.card, borderColor: theme.border };
        // Label and count share one color, white on the filled tab and the text color of the theme
        // otherwise.
        const ink = { color: isChosen ? white : theme.text };
        return (
          <ActionPressable
            key={tab}
            role="tab"
            label={`${label}, ${count}`}
            aria-selected={isChosen}
            onPress={() => onChoose(tab)}
            style={[driverPresentation.chip, styles.tab, colors]}
          >
            <Text style={[styles.label, ink]}>{label}</Text>
            <Text style={[styles.count, ink]}>{count}</Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

/**
 * The tabs wrap onto further rows instead of scrolling, so none of them is hidden on a narrow
 * screen.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tab: { flexDirection: 'row', minHeight: 48, gap: 6, paddingHorizontal: 12, borderWidth: 1 },
  label: { ...font.semibold, flexShrink: 1, fontSize: 16, lineHeight: 25 },
  count: { ...font.bold, fontSize: 16, lineHeight: 25 },
});
