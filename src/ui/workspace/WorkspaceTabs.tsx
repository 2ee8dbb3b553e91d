import Ionicons from '@expo/vector-icons/Ionicons';
import { BottomTabBar, type BottomTabBarProps, Tabs } from 'expo-router/js-tabs';
import { type StyleProp, StyleSheet, type TextStyle, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StatusBar } from '@/platform/StatusBar';
import { TabScene } from '@/platform/TabScene';
import { Text } from '../controls/Text';
import type { IconName } from '../dialogs/premiumDialog';
import { PollsWhileSeen } from '../reads/PollsWhileSeen';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { TabBarShield } from '../widgets/PressShield';
import { PerVisit } from './PerVisit';
import { HasTabButtonContext } from './tabButton';
import { keepEveryVisit } from './tabHistory';

export type WorkspaceTab<Route extends string = string> = {
  route: Route;
  title: string;
  icon: IconName;
  /** The tab bar's own size otherwise. */
  iconSize?: number;
};

type WorkspaceTabsProps = {
  tabs: readonly WorkspaceTab[];
  /** Screens without a button: every other route file of the workspace. */
  hiddenRoutes: readonly string[];
  /** The bar without what the device's own edge takes below it, and the least space there. */
  barHeight: number;
  spaceBelow: number;
  /** Where a workspace has a look of its own. */
  barStyle?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  hidesWithKeyboard?: boolean;
  /** Without the bar, the layout has something else that leads to the tabs, such as the sidebar of a tablet. */
  hasBar?: boolean;
};

const LABEL_LINES = 2;
const LABEL_LINE_HEIGHT = 18;
/** Beyond this, titles no longer fit their fifth of a phone's width. */
const LARGEST_LABEL = 1.3;

/**
 * The frame of a workspace. All its screens are tabs, most of them without a button, so the bar stays in view and a
 * screen stays mounted when it is left. A screen without a button is a new one with every visit. Two things are left to
 * each screen: its back button calls `leaveScreen`, and its content ends with `useBottomPadding`, as the bar lies over it.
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
            <PollsWhileSeen>
              {hiddenRoutes.includes(route.name) ? (
                <PerVisit parameters={route.params}>{children}</PerVisit>
              ) : (
                <HasTabButtonContext value>{children}</HasTabButtonContext>
              )}
            </PollsWhileSeen>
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
          // Only a bar at the bottom covers an end of the screens.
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
        {tabs.map(({ route, title, icon, iconSize }) => (
          <Tabs.Screen
            key={route}
            name={route}
            options={{
              title,
              // By itself a screen reader would read the glyph of the icon too.
              tabBarAccessibilityLabel: title,
              tabBarLabel: ({ color, children }) => (
                <Text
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

/** Without most of its screens, the bar is drawn several times as fast. The one on view tells the bar how to look. */
function withButtons(state: BottomTabBarProps['state'], hiddenRoutes: readonly string[]): BottomTabBarProps['state'] {
  const onView = state.routes[state.index];
  const routes = state.routes.filter((route) => route === onView || !hiddenRoutes.includes(route.name));
  return { ...state, routes, index: routes.findIndex((route) => route === onView) };
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', borderTopWidth: 0 },
  raisedBar: {
    borderTopStartRadius: 26,
    borderTopEndRadius: 26,
    boxShadow: '0 -4px 14px rgba(24, 56, 87, 0.1)',
  },
  // As tall as what it holds, it stands in the middle of the bar. By itself it would fill it from the top.
  tab: { flex: undefined, flexGrow: 1, flexBasis: 0, justifyContent: 'center' },
  label: { ...font.medium, alignSelf: 'stretch', fontSize: 12, lineHeight: LABEL_LINE_HEIGHT, textAlign: 'center' },
  icon: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
});
