/*
 * Shows one area with its city, kind, depth and state, and offers the actions that suit that state
 * and the viewer's rights. `actionsFor` picks the actions, the card turns each into a button, and
 * a press is passed on as the action's name through `onAction`. The card carries out nothing
 * itself and keeps no state, so what it shows changes when the parent passes a changed area.
 */
import { StyleSheet, View } from 'react-native';
import { type Area, areaLabel } from '@/accounts/geography/areas';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { geoStyles } from '@/accounts/geography/kit/geoStyles';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { TenantRecordName } from '../picker/TenantRecordName';
import { areaKindLabels, areasCopy } from './areas.copy';

/**
 * Each name is also the key of its button text in `areasCopy`, so a new action needs a text in
 * each language there.
 */
export type AreaAction = 'browse' | 'restore' | 'addChild' | 'edit' | 'activate' | 'deactivate' | 'archive';

type AreaCardProps = {
  area: Area;
  /** Name of the city in the coverage. Undefined if the coverage does not contain it. */
  cityName: string | undefined;
  canManage: boolean;
  disabled: boolean;
  /** Time at which the last command was sent, or 0. */
  changedAt: number;
  onAction: (action: AreaAction) => unknown;
};

/**
 * A city outside the coverage is handed to `TenantRecordName` by its id. The button for adding a
 * part stays visible in an inactive area but is disabled.
 */
export function AreaCard({ area, cityName, canManage, disabled, changedAt, onAction }: AreaCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = areasCopy[language];
  const name = areaLabel(area, language);
  const { ancestorIds, archivedAt, isActive, kind, cityId } = area;
  // `isActive` can still be true on an archived area, so both are checked. Otherwise the word for
  // archived would appear in the colour of an active area.
  const isInUse = isActive && !archivedAt;
  // Counts from 1 at the outermost area: two ancestors give level 3. Without ancestors the value
  // is false, which React renders as nothing.
  const level = ancestorIds.length > 0 && ` · ${copy.level} ${ancestorIds.length + 1}`;

  return (
    <View style={[geoStyles.card, styles.card, { backgroundColor: theme.surface, borderColor: theme.border }]}>
      <View>
        <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
        <Text style={[geoStyles.body, { color: theme.textSecondary }]}>
          {cityName ?? <TenantRecordName kind="CITY" value={cityId} />}
          {` · ${areaKindLabels[language][kind]}`}
          {level}
        </Text>
        <Text style={[styles.status, { color: isInUse ? theme.tint : theme.textSecondary }]}>
          {archivedAt ? copy.archived : isActive ? copy.active : copy.inactive}
        </Text>
      </View>
      <View style={geoStyles.row}>
        {actionsFor(area, canManage).map((action) => (
          <GeoButton
            key={action}
            label={copy[action]}
            spokenLabel={`${copy[action]} ${name}`}
            icon={icons[action]}
            danger={action === 'archive'}
            disabled={disabled || (action === 'addChild' && !isActive)}
            // After a press, the opposite button or that of another area takes this place, so it accepts no press for a
            // moment.
            agreesTo={changedAt && unconfirmedActions.includes(action) ? String(changedAt) : undefined}
            onPress={() => onAction(action)}
          />
        ))}
      </View>
    </View>
  );
}

/** Actions that are sent without a confirmation. */
const unconfirmedActions: AreaAction[] = ['restore', 'activate', 'deactivate'];

/**
 * An action without an entry gets no icon, for example `edit`.
 */
const icons: Partial<Record<AreaAction, IconName>> = { browse: 'layers-outline', restore: 'refresh', addChild: 'add' };

/**
 * The order of the checks decides. Without the right to manage, browsing is all that remains,
 * whatever the state. An archived area offers restoring even if `isActive` is still true, and the
 * other changes return once it is restored. The order within each array is the order of the
 * buttons.
 */
function actionsFor({ archivedAt, isActive }: Area, canManage: boolean): AreaAction[] {
  if (!canManage) return ['browse'];
  if (archivedAt) return ['browse', 'restore'];
  return ['browse', 'addChild', 'edit', isActive ? 'deactivate' : 'activate', 'archive'];
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 16 },
  name: { ...font.semibold, fontSize: 16, lineHeight: 25 },
  status: { ...font.semibold, fontSize: 12, lineHeight: 20 },
});
