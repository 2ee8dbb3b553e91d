import Ionicons from '@expo/vector-icons/Ionicons';
import { BottomTabBar, type BottomTabBarProps, Tabs } from 'expo-router/js-tabs';
import { type StyleProp, StyleSheet, type TextStyle, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StatusBar } from '@/platform/StatusBar';
import { TabScene } from '@/platform/TabScene';
import { Text } from '../controls/Text';
import type { IconName } from '../dialogs/premiumDialog';
import { isOneWord } from '../locale/locale';
import { ReadsWhileSeen } from '../reads/ReadsWhileSeen';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { commerceColors } from '../widgets/commercePresentation';
import { TabBarShield } from '../widgets/PressShield';
import { PerVisit } from './PerVisit';
import { HasTabButtonContext } from './tabButton';
import { keepEveryVisit } from './tabHistory';

export type WorkspaceTab<Route extends string = string> = {
  route: Route;
  title: string;
  icon: IconName;
  /** Replaces the usual size. */
  iconSize?: number;
  /** How much waits there. Nothing is shown for 0. */
  count?: number;
};

type WorkspaceTabsProps = {
  tabs: readonly WorkspaceTab[];
  /** Route names of all other screens of the workspace, which have no button in the tab bar. */
  hiddenRoutes: readonly string[];
  /** Height of the tab bar above `spaceBelow`, the least space between its buttons and the edge of the screen. */
  barHeight: number;
  spaceBelow: number;
  /** Replaces the usual look of the bar. */
  barStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  hidesWithKeyboard?: boolean;
  /** False where something else leads to the tabs, such as the sidebar on a tablet. */
  hasBar?: boolean;
};

const LABEL_LINES = 2;
const LABEL_LINE_HEIGHT = 18;
/** Largest font scale at which the labels still fit, with five tabs on a phone. */
const LARGEST_LABEL = 1.3;

/**
 * Layout of a workspace. All its screens are tabs, and most of them have no button in the tab bar. So the bar is always
 * visible, and a screen stays mounted when the user leaves it. A screen without a button gets a new state with each
 * visit: see `PerVisit`. Each screen has to do two things by itself: its back button calls `leaveScreen`, and its
 * content ends with `useBottomPadding`, as the tab bar lies over it. `Page` and `ListPage` do both.
 */
export function WorkspaceTabs({ tabs, hiddenRoutes, hasBar = true, ...look }: WorkspaceTabsProps) {
  const { theme, isDark } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();

  const spaceBelow = Math.max(bottom, look.spaceBelow);
  const labelScale = Math.min(Math.max(fontScale, 1), LARGEST_LABEL);
  const extraHeight = Math.ceil(LABEL_LINES * LABEL_LINE_HEIGHT * (labelScale - 1));
  const height = look.barHeight + extraHeight + spaceBelow;

  return (
    <>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Tabs
        backBehavior="fullHistory"
        UNSTABLE_router={keepEveryVisit}
        tabBar={(bar) =>
          hasBar && (
            <>
              <BottomTabBar {...bar} state={withButtons(bar.state, hiddenRoutes)} />
              <TabBarShield height={height} />
            </>
          )
        }
        screenLayout={({ route, children }) => (
          <TabScene>
            <ReadsWhileSeen>
              {hiddenRoutes.includes(route.name) ? (
                <PerVisit parameters={route.params}>{children}</PerVisit>
              ) : (
                <HasTabButtonContext value>{children}</HasTabButtonContext>
              )}
            </ReadsWhileSeen>
          </TabScene>
        )}
        screenOptions={{
          headerShown: false,
          sceneStyle: { backgroundColor: theme.background },
          tabBarActiveTintColor: theme.tint,
          tabBarInactiveTintColor: theme.tabIconDefault,
          tabBarLabelPosition: 'below-icon',
          tabBarItemStyle: styles.tab,
          tabBarHideOnKeyboard: look.hidesWithKeyboard,
          // Screens leave room for a bar at the bottom only, so a hidden bar is placed at the top.
          tabBarPosition: hasBar ? 'bottom' : 'top',
          tabBarStyle: [
            styles.bar,
            {
              height,
              paddingBottom: spaceBelow,
              backgroundColor: theme.surface,
            },
            look.barStyle ?? styles.raisedBar,
          ],
        }}
      >
        {tabs.map(({ route, title, icon, iconSize, count = 0 }) => (
          <Tabs.Screen
            key={route}
            name={route}
            options={{
              title,
              // Without it, a screen reader also reads the character that stands for the icon.
              tabBarAccessibilityLabel: count > 0 ? `${title}, ${count}` : title,
              tabBarBadge: count > 0 ? Math.min(count, 99) : undefined,
              tabBarBadgeStyle: styles.badge,
              // The badge has a fixed height, which would cut off large digits. The labels take care of themselves.
              tabBarAllowFontScaling: false,
              tabBarLabel: ({ color, children }) => (
                <Text
                  fits={isOneWord(children)}
                  numberOfLines={LABEL_LINES}
                  maxFontSizeMultiplier={LARGEST_LABEL}
                  style={[styles.label, look.labelStyle, { color }]}
                >
                  {children}
                </Text>
              ),
              tabBarIcon: ({ focused, size }) => (
                <View style={styles.icon}>
                  <Ionicons name={icon} size={iconSize ?? size} color={focused ? theme.tint : theme.tabIconDefault} />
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

/**
 * The state for the tab bar, without screens that have no button: the bar draws several times faster. The current
 * screen stays, as its options style the bar.
 */
function withButtons(state: BottomTabBarProps['state'], hiddenRoutes: readonly string[]): BottomTabBarProps['state'] {
  const onView = state.routes[state.index];
  const routes = state.routes.filter((route) => route === onView || !hiddenRoutes.includes(route.name));
  return { ...state, routes, index: onView ? routes.indexOf(onView) : 0 };
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', borderTopWidth: 0 },
  raisedBar: {
    borderTopStartRadius: 26,
    borderTopEndRadius: 26,
    boxShadow: '0 -4px 14px rgba(24, 56, 87, 0.1)',
  },
  // The icons have a fixed place, so that they stand in line whether a label takes one line or two.
  tab: { paddingTop: 3 },
  label: { ...font.medium, alignSelf: 'stretch', fontSize: 12, lineHeight: LABEL_LINE_HEIGHT, textAlign: 'center' },
  badge: { ...font.bold, end: -8, fontSize: 11, color: commerceColors.white, backgroundColor: commerceColors.error },
  icon: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
});
