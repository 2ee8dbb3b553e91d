/*
 * Draws a store as one pressable card: picture, availability chip, name, a line of detail, rating
 * and a prompt to browse. `CustomerStoreCard` works out what several places share, such as the
 * accent and the detail text, and hands the store to small parts that derive their own texts. Chip
 * and facts read their look from one table keyed by availability, so their colours agree. The tile
 * layout leaves out the category chip, the facts and the second prompt.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, type TextStyle, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import MaterialCommunityIcons from '@/ui/icons/MaterialCommunityIcons';
import { repairText } from '@/ui/language/repairText';
import { localeArrow } from '@/ui/locale/locale';
import { borderRadius, commerceBrand, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import { type CustomerCategoryAccent, getCustomerCategoryAccent } from '../categories/accents';
import type { CustomerStore } from '../marketplace';
import { getCustomerStoreInitials, getCustomerStoreSurfaceImage } from './storeBrowse';
import { storeCardCopy } from './storeCard.copy';
import {
  type Availability,
  availabilityOf,
  getCategoryLabel,
  getDeliveryText,
  getDetailText,
  getStatusText,
} from './storeCardTexts';

/** Icon and colours by availability. `ground` is a light tint that keeps the text readable on any picture. */
const availabilityLook: Record<Availability, { icon: IconName; color: string; ground: string }> = {
  open: { icon: 'sparkles-outline', color: commerceBrand.success, ground: 'rgba(225, 239, 236, 0.95)' },
  closed: { icon: 'time-outline', color: commerceBrand.warning, ground: 'rgba(243, 236, 225, 0.95)' },
  unavailable: { icon: 'alert-circle-outline', color: commerceBrand.error, ground: 'rgba(247, 230, 232, 0.95)' },
};

type CustomerStoreCardProps = {
  store: CustomerStore;
  language: Language;
  /** Use "tile" where several cards stand side by side. */
  layout?: 'featured' | 'tile';
  /**
   * Called for a press on the card as a whole. The pill in the footer looks like a button but has
   * no handler of its own.
   */
  onPress: () => void;
};

export function CustomerStoreCard({ store, language, layout = 'featured', onPress }: CustomerStoreCardProps) {
  // The shadow is dropped in the dark theme, where the border and the card colour mark the edge.
  const { theme, isDark } = useTheme();
  // Switches on the smaller styles. In each style array the tile style stands after its base
  // style, because the later entry wins; swapped, the tile would get the featured sizes again.
  const isTile = layout === 'tile';
  const copy = storeCardCopy[language];
  const accent = getCustomerCategoryAccent(store.storeCategoryId);
  const name = repairText(store.name);
  const detail = getDetailText(store, language);
  // The parts of the label a screen reader gets for the card. A set keeps the order in which texts
  // were added and drops repeats: the name "Nawfara" with "Closed" as both status and detail
  // becomes "Nawfara, Closed".
  const spoken = new Set([name, getStatusText(store, language), detail]);

  // The chips lie over the picture because they are positioned absolutely and come after it; moved
  // before it, they would be covered. A tile places its status directly on the card, while the
  // featured card puts two chips in a row that wraps when they do not fit side by side.
  return (
    <ActionPressable
      label={[...spoken].join(', ')}
      onPress={onPress}
      style={[
        styles.card,
        isTile && styles.tile,
        !isDark && shadows.sm,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
      ]}
      pressedStyle={styles.pressed}
    >
      <Picture
        uri={getCustomerStoreSurfaceImage(store)}
        fallback={<StandIn accent={accent} name={store.name} isTile={isTile} />}
        style={[styles.media, isTile && styles.tileMedia, { backgroundColor: `${accent.color}1F` }]}
      />
      {isTile ? (
        <Status store={store} language={language} style={styles.tileStatus} />
      ) : (
        <View style={styles.chips}>
          <View style={[styles.chip, styles.categoryChip]}>
            <MaterialCommunityIcons name={accent.icon} size={14} color={accent.color} />
            <Text numberOfLines={1} style={[styles.chipText, { color: accent.color }]}>
              {getCategoryLabel(store, language)}
            </Text>
          </View>
          <Status store={store} language={language} style={styles.atEnd} />
        </View>
      )}
      <View style={[styles.body, isTile && styles.tileBody]}>
        <View style={styles.header}>
          <Text numberOfLines={2} style={[styles.name, isTile && styles.tileName, { color: theme.text }]}>
            {name}
          </Text>
          <Ionicons
            name={localeArrow(language)}
            size={14}
            color={theme.textSecondary}
            style={[styles.arrow, { backgroundColor: theme.surfaceSecondary }]}
          />
        </View>
        <Text numberOfLines={isTile ? 1 : 2} style={[styles.line, { color: theme.textSecondary }]}>
          {detail}
        </Text>
        <Rating store={store} color={theme.text} />
        {!isTile && <Facts store={store} language={language} color={theme.textSecondary} />}
        <View style={styles.footer}>
          {!isTile && (
            <Text numberOfLines={1} style={[styles.line, { color: theme.textTertiary }]}>
              {copy.browse}
            </Text>
          )}
          <View style={[styles.pill, { backgroundColor: `${theme.tint}18` }]}>
            <Text numberOfLines={1} style={[styles.pillText, { color: theme.tint }]}>
              {isTile ? copy.browse : copy.exploreNow}
            </Text>
            <Ionicons name={localeArrow(language)} size={14} color={theme.tint} />
          </View>
        </View>
      </View>
    </ActionPressable>
  );
}

type PartProps = { store: CustomerStore; language: Language };

/**
 * The caller's `style` only has to place the chip: in the top corner of a tile, or pushed to the
 * end of the row in the featured card. The colours come after it in the array, so a placement
 * style cannot change them.
 */
function Status({ store, language, style }: PartProps & { style: TextStyle }) {
  // The table has an entry for each `Availability`, so no fallback is needed, and a new value does
  // not compile until it has a look.
  const { color, ground } = availabilityLook[availabilityOf(store)];
  return (
    <Text numberOfLines={1} style={[styles.chip, styles.chipText, style, { color, backgroundColor: ground }]}>
      {getStatusText(store, language)}
    </Text>
  );
}

/**
 * Handed to `Picture` as its fallback. The disc is absolute and takes up no room, so badge and
 * initials are centred as a column in front of it. A blank name shows "N", which
 * `getCustomerStoreInitials` returns when there are no letters.
 */
function StandIn({ accent, name, isTile }: { accent: CustomerCategoryAccent; name: string; isTile: boolean }) {
  return (
    <View style={[styles.standIn, isTile && styles.tileStandIn]}>
      <View style={[styles.disc, isTile && styles.tileDisc, { backgroundColor: `${accent.color}4D` }]} />
      <View style={[styles.badge, isTile && styles.tileBadge, { backgroundColor: accent.color }]}>
        <MaterialCommunityIcons name={accent.icon} size={isTile ? 18 : 22} color="#FFFFFF" />
      </View>
      <Text style={[styles.initials, isTile && styles.tileInitials]}>{getCustomerStoreInitials(name)}</Text>
    </View>
  );
}

/**
 * A missing review count is taken as 0, and a count of 0 is left out: a rating of 4.5 with 12
 * reviews reads "4.5 (12)", without reviews "4.5".
 */
function Rating({ store: { rating, reviewCount = 0 }, color }: { store: CustomerStore; color: string }) {
  // Compares with undefined, not for truth, so a rating of 0 is still shown, as "0.0".
  if (rating === undefined) return null;
  return (
    <View style={styles.fact}>
      <Ionicons name="star" size={14} color="#F5B544" />
      <Text style={[styles.rating, { color }]}>{rating.toFixed(1) + (reviewCount > 0 ? ` (${reviewCount})` : '')}</Text>
    </View>
  );
}

/**
 * Two lines for the featured card: delivery, then availability. They come back as an array without
 * a wrapper, so each is a direct child of the card's body and gets its gap.
 */
function Facts({ store, language, color }: PartProps & { color: string }) {
  const availability = availabilityOf(store);
  const look = availabilityLook[availability];
  // `look` gives the second line its own icon colour, while the text of both lines uses the
  // `color` passed in. The availability is also the key of its text: "closed" reads
  // `storeCardCopy[language].closed`, and only "open" is mapped to another key, `exploreNow`.
  const facts: { icon: IconName; color: string; text: string }[] = [
    { icon: 'bicycle-outline', color, text: getDeliveryText(store, language) },
    { ...look, text: storeCardCopy[language][availability === 'open' ? 'exploreNow' : availability] },
  ];

  // The icon can serve as the key because none of the availability icons is the bicycle.
  return facts.map((fact) => (
    <View key={fact.icon} style={styles.fact}>
      <Ionicons name={fact.icon} size={16} color={fact.color} />
      <Text numberOfLines={1} style={[styles.line, styles.fill, { color }]}>
        {fact.text}
      </Text>
    </View>
  ));
}

/**
 * Card, body and footer all have `flexGrow: 1`, so when a taller neighbour stretches the row, the
 * spare height passes down to the footer, whose `flex-end` keeps the pill at the bottom edge.
 * Without one of them the pills of a row would not line up. The minimum heights 332 and 238 are
 * repeated in `LoadingStores` and have to change together with it.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, minHeight: 332, borderWidth: 1, borderRadius: borderRadius.lg },
  tile: { minHeight: 238 },
  pressed: { opacity: 0.96 },
  // The picture has rounded corners of its own: clipping the whole card with `overflow` is slow to draw.
  media: { height: 174, borderTopStartRadius: borderRadius.lg - 1, borderTopEndRadius: borderRadius.lg - 1 },
  // As high as its width asks for, as a wide tile would cut the picture otherwise.
  tileMedia: { height: 'auto', aspectRatio: 1.45 },
  standIn: { alignItems: 'center', justifyContent: 'center' },
  // Keeps the initials clear of the chip above them.
  tileStandIn: { marginTop: 32 },
  disc: { position: 'absolute', width: 112, height: 112, borderRadius: 56 },
  tileDisc: { width: 78, height: 78, borderRadius: 39 },
  badge: { width: 42, height: 42, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  tileBadge: { width: 30, height: 30, borderRadius: 10 },
  initials: {
    ...font.bold,
    color: '#FFFFFF',
    fontSize: 24,
    lineHeight: 38,
    textShadowColor: 'rgba(11, 30, 58, 0.35)',
    textShadowRadius: 6,
  },
  tileInitials: { fontSize: 18, lineHeight: 30 },
  chips: {
    position: 'absolute',
    top: 0,
    start: 0,
    end: 0,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: spacing.sm,
    padding: 10,
  },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: borderRadius.full,
  },
  categoryChip: { maxWidth: '70%', backgroundColor: 'rgba(7, 20, 38, 0.82)' },
  tileStatus: { position: 'absolute', top: 10, start: 10, maxWidth: '88%' },
  atEnd: { marginStart: 'auto' },
  chipText: { ...font.semibold, flexShrink: 1, fontSize: 11, lineHeight: 18 },
  body: { flexGrow: 1, gap: 6, padding: spacing.lg },
  tileBody: { gap: 3, padding: 10 },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  name: { ...font.bold, flex: 1, fontSize: 17, lineHeight: 27 },
  tileName: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  arrow: { width: 26, height: 26, borderRadius: 13, lineHeight: 26, textAlign: 'center' },
  line: { ...font.regular, flexShrink: 1, fontSize: 13, lineHeight: 21 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  fill: { flex: 1 },
  rating: { ...font.semibold, fontSize: 13, lineHeight: 21, writingDirection: 'ltr' },
  footer: {
    flexGrow: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: spacing.sm,
    paddingTop: spacing.xs,
  },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: '100%',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: 5,
    borderRadius: borderRadius.full,
  },
  pillText: { ...font.semibold, flexShrink: 1, fontSize: 12, lineHeight: 20 },
});
