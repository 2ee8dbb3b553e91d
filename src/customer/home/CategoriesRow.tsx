/*
 * Shows the categories of the marketplace as a row of cards that scrolls sideways, each leading to
 * the stores of its category. The read is handed in by the parent, and `ReadView` chooses between
 * skeleton, failure, empty notice and list. `categoryCardFromPlatform` turns each category into
 * what a card needs in the current language. A known obstacle to delivery changes the cards only
 * by hiding their counts.
 */
import { FlatList, StyleSheet, View } from 'react-native';
import type { MarketplaceCategory } from '@/catalogue/marketplace';
import { Text } from '@/ui/controls/Text';
import MaterialCommunityIcons from '@/ui/icons/MaterialCommunityIcons';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatCount } from '@/ui/locale/formatCount';
import { openScreen } from '@/ui/openScreen';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { copyFor } from '../categories/categories.copy';
import { HomeFailure, HomeNotice } from './HomeNotice';
import { HomeSection } from './HomeSection';
import { HomeSectionAction } from './HomeSectionAction';
import { categoryCardFromPlatform, type HomeCategoryCard } from './homeCategories';
import { useHomeLook } from './homeLook';
import { useHomeObstacle } from './useHomeObstacle';

/**
 * `available` follows a number, while `none` replaces both number and word when the count is 0.
 */
const copy = copyByLanguage({
  title: { ar: 'الفئات', en: 'Categories' },
  all: { ar: 'كل الفئات', en: 'All categories' },
  available: { ar: 'متجر متاح', en: 'available' },
  none: { ar: 'لا توجد متاجر حاليًا', en: 'No stores yet' },
  failed: { ar: 'تعذّر تحميل الفئات', en: 'Unable to load categories' },
});

/**
 * Shared by the skeleton and the cards, so the page below doesn't jump when the categories arrive.
 * It is the height of a card with a label of two lines: 50 for the icon and its margin, 40 for the
 * label, 18 for the caption, 8 for two gaps, 20 for padding and 2 for borders make 138. Changing
 * one of these in the styles calls for a new sum here.
 */
const CARD_HEIGHT = 138;

export function HomeCategories({ read }: { read: Read<MarketplaceCategory[]> }) {
  const { language } = useHomeLook();
  const text = copy[language];
  const { emptyTitle, emptyBody } = copyFor(language);
  // Only whether there is an obstacle matters here, not which one.
  const isNothingDelivered = useHomeObstacle() !== undefined;
  // The list mounts five cards at first, 5 × 124 + 4 × 10 = 660 points without the padding.
  // `windowSize` 3 then keeps about one width of the list mounted on either side of the visible
  // part. The ids are the keys, so they must differ between categories.
  return (
    <HomeSection
      title={text.title}
      action={<HomeSectionAction label={text.all} onPress={() => openScreen('/(customer)/categories')} />}
    >
      <ReadView
        read={read}
        failure={{ title: text.failed, Notice: HomeFailure }}
        loading={<Skeleton height={CARD_HEIGHT} radius={borderRadius.lg} />}
        empty={<HomeNotice icon="grid-outline" title={emptyTitle} body={emptyBody} />}
      >
        {(categories) => (
          <FlatList
            renderScrollComponent={(scroll) => <SteadyScroll {...scroll} />}
            horizontal
            data={categories.map((category) => categoryCardFromPlatform(category, language))}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => <CategoryCard category={item} hidesCount={isNothingDelivered} />}
            initialNumToRender={5}
            windowSize={3}
            showsHorizontalScrollIndicator={false}
            style={styles.strip}
            contentContainerStyle={styles.cards}
          />
        )}
      </ReadView>
    </HomeSection>
  );
}

type CategoryCardProps = {
  category: HomeCategoryCard;
  /** Hides the number of stores while none delivers to the address: it would be 0 for every category. */
  hidesCount: boolean;
};

/**
 * A count of 0 gets a text of its own, but only if counts are shown at all: `hidesCount` removes
 * the whole caption.
 */
function CategoryCard({ category: { routeKey, kind, label, count, accent }, hidesCount }: CategoryCardProps) {
  const { language, theme } = useHomeLook();

  // Route parameters travel as text, hence '1' and not true. The label goes along with the keys of
  // the category.
  function open() {
    const params = { collection: routeKey, categoryKind: kind, label, availableOnly: '1' };
    openScreen({ pathname: '/(customer)/stores/[collection]', params });
  }

  // The icon's background is the accent colour with `16` appended as hexadecimal opacity, 22 of
  // 255 or about 9%. This needs `accent.color` to be a # with six digits; a colour name or a short
  // form would give an invalid colour.
  return (
    <ActionPressable
      label={label}
      onPress={open}
      style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
      pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
    >
      <View style={[styles.icon, { backgroundColor: `${accent.color}16` }]}>
        <MaterialCommunityIcons name={accent.icon} size={24} color={accent.color} />
      </View>
      <Text numberOfLines={2} style={[styles.label, { color: theme.text }]}>
        {label}
      </Text>
      {!hidesCount && (
        <Text numberOfLines={1} style={[styles.caption, { color: theme.textSecondary }]}>
          {count > 0 ? `${formatCount(count, language)} ${copy[language].available}` : copy[language].none}
        </Text>
      )}
    </ActionPressable>
  );
}

/**
 * The padding of `cards` gives back the margin that `strip` takes away: at rest the first card
 * lines up with the title, yet cards scroll to the very edge. The two must use the same spacing.
 * Cards have a minimum height only, so larger text can make them grow.
 */
const styles = StyleSheet.create({
  // Stretches the list over the margins of its section to the edges of the page.
  strip: { marginHorizontal: -spacing.xl },
  cards: { gap: 10, paddingHorizontal: spacing.xl },
  card: {
    width: 124,
    minHeight: CARD_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 10,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  icon: { width: 46, height: 46, borderRadius: 16, alignItems: 'center', justifyContent: 'center', marginBottom: 4 },
  label: { ...font.bold, fontSize: 13, lineHeight: 20, textAlign: 'center' },
  caption: { ...font.regular, fontSize: 11, lineHeight: 18, textAlign: 'center' },
});
