import Ionicons from '@expo/vector-icons/Ionicons';
import { Tabs } from 'expo-router/js-tabs';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { StatusBar } from '@/platform/StatusBar';
import { TabScene } from '@/platform/TabScene';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { keepEveryVisit } from '@/ui/tabHistory';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/themePreference';

const copy = copyByLanguage({
  home: { ar: 'الرئيسية', en: 'Home' },
  offers: { ar: 'العروض', en: 'Offers' },
  profile: { ar: 'الملف الشخصي', en: 'Profile' },
});

type Tab = { title: string; icon: IconName };

const visibleTabs = ['index', 'offers', 'profile'] as const;

/** Screens without a button. A route that stands in neither list cannot be opened. */
const hiddenRoutes = [
  'explore',
  'categories',
  'store',
  'store/[storeId]',
  'store/[storeId]/reviews',
  'driver/[driverId]/reviews',
  'stores/[collection]',
];

export function tabCopy(language: Language) {
  return copy[language];
}

export function getVisibleTabOrder() {
  return visibleTabs;
}

export function getTabMeta(language: Language): Record<(typeof visibleTabs)[number], Tab> {
  const text = tabCopy(language);
  return {
    index: { title: text.home, icon: 'home' },
    offers: { title: text.offers, icon: 'pricetag-outline' },
    profile: { title: text.profile, icon: 'person-outline' },
  };
}

/**
 * The frame of a signed-in customer. All their screens are tabs, most of them without a button, so the bar stays in view
 * and a screen stays mounted when it is left. Hence three rules for a screen in here: its route file exports it through
 * `perVisit` if it is opened for one thing after another (a store, an order, a search), its back button calls
 * `leaveScreen`, and its content ends with `useScreenEnd`, because the bar lies over it.
 */
export function CustomerLayout() {
  return <ClassicTabLayout />;
}

const BAR_HEIGHT = 70;
const LABEL_LINES = 2;
const LABEL_LINE_HEIGHT = 18;
/** Beyond this, titles no longer fit their fifth of a phone's width. */
const LARGEST_LABEL = 1.3;

function ClassicTabLayout() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  const tabs = getTabMeta(language);

  const spaceBelow = Math.max(bottom, 8);
  const labelScale = Math.min(Math.max(fontScale, 1), LARGEST_LABEL);
  const extraHeight = Math.ceil(LABEL_LINES * LABEL_LINE_HEIGHT * (labelScale - 1));

  return (
    <>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Tabs
        backBehavior="fullHistory"
        UNSTABLE_router={keepEveryVisit}
        screenLayout={({ children }) => <TabScene>{children}</TabScene>}
        screenOptions={{
          headerShown: false,
          sceneStyle: { backgroundColor: theme.background },
          tabBarActiveTintColor: theme.tint,
          tabBarInactiveTintColor: theme.tabIconDefault,
          tabBarLabelPosition: 'below-icon',
          tabBarStyle: [
            styles.bar,
            {
              height: BAR_HEIGHT + extraHeight + spaceBelow,
              paddingBottom: spaceBelow,
              backgroundColor: theme.surface,
            },
          ],
        }}
      >
        {getVisibleTabOrder().map((route) => (
          <Tabs.Screen
            key={route}
            name={route}
            options={{
              title: tabs[route].title,
              // By itself a screen reader would read the glyph of the icon too.
              tabBarAccessibilityLabel: tabs[route].title,
              tabBarLabel: ({ color, children }) => (
                <Text
                  numberOfLines={LABEL_LINES}
                  maxFontSizeMultiplier={LARGEST_LABEL}
                  style={[styles.label, { color }]}
                >
                  {children}
                </Text>
              ),
              tabBarIcon: ({ focused, size }) => (
                <View style={styles.icon}>
                  <Ionicons
                    name={tabs[route].icon}
                    size={route === 'index' ? 22 : size}
                    color={focused ? theme.tint : theme.tabIconDefault}
                  />
                </View>
              ),
            }}
          />
        ))}
        {hiddenRoutes.map((route) => (
          <Tabs.Screen key={route} name={route} options={{ href: null }} />
        ))}
      </Tabs>
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    borderTopWidth: 0,
    borderTopStartRadius: 26,
    borderTopEndRadius: 26,
    boxShadow: '0 -4px 14px rgba(24, 56, 87, 0.1)',
  },
  label: { ...font.medium, alignSelf: 'stretch', fontSize: 12, lineHeight: LABEL_LINE_HEIGHT, textAlign: 'center' },
  icon: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
});
