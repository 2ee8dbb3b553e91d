import type { Href } from 'expo-router';
import { type ReactNode, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import type { IconName } from '../dialogs/premiumDialog';
import { spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { BackButton } from '../widgets/BackButton';
import { DriverPageHeading } from '../widgets/DriverPageHeading';
import { HasTabButtonContext } from '../workspace/tabButton';
import { PageTitle } from './PageTitle';

export type PageHeadingProps = {
  title: string;
  subtitle?: string;
  /** Shown in the driver's workspace only. */
  icon?: IconName;
  /** Small buttons beside the title. */
  actions?: ReactNode;
  /** Replaces leaving the screen. */
  onBack?: () => unknown;
  /** Target of the back button when the screen was opened from outside the app. */
  home?: Href;
};

/** Title of a screen with a back button. A screen that has a button in the tab bar needs no back button. */
export function PageHeading({ title, subtitle, icon, actions, onBack, home }: PageHeadingProps) {
  const { theme, driverSurface } = useTheme();
  const hasTabButton = use(HasTabButtonContext);

  if (driverSurface)
    return <DriverPageHeading title={title} subtitle={subtitle} icon={icon} home={home} onPress={onBack} />;
  return (
    <View style={styles.heading}>
      <View style={styles.line}>
        {!hasTabButton && <BackButton onPress={onBack} home={home} />}
        <View style={styles.title}>
          <PageTitle>{title}</PageTitle>
        </View>
        {actions}
      </View>
      {subtitle ? <Text style={[styles.subtitle, { color: theme.textSecondary }]}>{subtitle}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { gap: spacing.xs },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  title: { flex: 1 },
  subtitle: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
