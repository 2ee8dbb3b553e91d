/*
 * Renders a radio group in which a driver picks how much of an offer to take: all its stores or a
 * single stop. The choice is not kept here: it is read from `offer.scope` and written back through
 * `offer.setScope`, so whoever holds the offer also holds the selection. Options, radio marks and
 * the explanation below are derived again from the order and that scope on each render. While the
 * offer is being accepted, the options are disabled.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { missionCardCopy, oneStoreLabel } from './missionCard.copy';
import type { MissionScope, useMissionOffer } from './useMissionOffer';

/**
 * The chosen option appends `1F` to this colour as its alpha digits, 31 of 255 or about 12 percent
 * opacity. That works only while the value is a six-digit hex colour.
 */
const { info } = baseColors;

type ScopeChoiceProps = { order: Order; offer: ReturnType<typeof useMissionOffer> };

/** Choice between all stores of an offer and one of them. */
export function ScopeChoice({ order, offer }: ScopeChoiceProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = missionCardCopy[language];
  // Stops `s1` and `s2` give three options: `all`, `s1` and `s2`. An order without navigation
  // keeps just the first. The stop id doubles as scope and as React key, so ids must be unique and
  // differ from `all`.
  const options: { scope: MissionScope; label: string }[] = [
    { scope: 'all', label: copy.allStores },
    ...(order.navigation?.stops ?? []).map(({ id, name }) => ({ scope: id, label: oneStoreLabel[language](name) })),
  ];

  return (
    <View style={styles.section}>
      <Text role="heading" style={[styles.heading, { color: theme.text }]}>
        {copy.scope}
      </Text>
      <View role="radiogroup" aria-label={copy.scope} style={styles.options}>
        {options.map(({ scope, label }) => {
          // The mark follows the offer and not the last press, so an option looks chosen only
          // after `setScope` has taken effect.
          const isChosen = scope === offer.scope;
          return (
            <ActionPressable
              key={scope}
              role="radio"
              label={label}
              checked={isChosen}
              disabled={offer.isAccepting}
              agreesTo={offer.version}
              onPress={() => offer.setScope(scope)}
              style={[
                styles.option,
                isChosen
                  ? { borderColor: info, backgroundColor: `${info}1F` }
                  : { borderColor: theme.border, backgroundColor: theme.card },
              ]}
              blockedStyle={styles.blocked}
            >
              <Ionicons
                name={isChosen ? 'radio-button-on' : 'radio-button-off'}
                size={24}
                color={isChosen ? info : theme.textSecondary}
              />
              <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
            </ActionPressable>
          );
        })}
      </View>
      <Text accessibilityLiveRegion="polite" style={[styles.explanation, { color: theme.textSecondary }]}>
        {offer.scope === 'all' ? copy.allStoresBody : copy.oneStoreBody}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 10 },
  heading: { ...font.bold, fontSize: 18, lineHeight: 28 },
  options: { gap: 8 },
  option: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderRadius: 18,
  },
  blocked: { opacity: 0.5 },
  label: { ...font.semibold, flex: 1, fontSize: 17, lineHeight: 27 },
  explanation: { ...font.medium, fontSize: 15, lineHeight: 25 },
});
