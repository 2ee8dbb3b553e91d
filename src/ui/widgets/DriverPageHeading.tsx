/*
 * Draws the heading of a driver page: an icon tile, the title with an accent bar and a back button
 * in one row, with an optional subtitle below. Navigation is left to BackButton, which receives
 * the home route and the optional press handler unchanged.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import type { IconName } from '../dialogs/premiumDialog';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { BackButton } from './BackButton';

/**
 * Picked from the props of BackButton, so a change of their types there shows up here at compile
 * time.
 */
type DriverPageHeadingProps = Pick<ComponentProps<typeof BackButton>, 'home' | 'onPress'> & {
  title: string;
  subtitle?: string;
  icon?: IconName;
};

export function DriverPageHeading({
  title,
  subtitle,
  icon = 'car-sport-outline',
  home = '/(driver)',
  onPress,
}: DriverPageHeadingProps) {
  const { theme, colors } = useTheme();
  // The tile appends a hex alpha to this colour, so it has to be in six-digit hex form: 12 is
  // 18/255, about 7%, for the fill, and 20 is 32/255, about 13%, for the border.
  const { info } = colors;

  return (
    <View style={styles.heading}>
      <View style={styles.row}>
        <View style={[styles.tile, { backgroundColor: `${info}12`, borderColor: `${info}20` }]}>
          <Ionicons name={icon} size={26} color={info} />
        </View>
        <View style={styles.titleBlock}>
          <Text role="heading" style={[styles.title, { color: theme.text }]}>
            {title}
          </Text>
          <View style={[styles.accent, { backgroundColor: info }]} />
        </View>
        <BackButton home={home} onPress={onPress} glyph="chevron" style={styles.back} />
      </View>
      {subtitle ? <Text style={[styles.subtitle, { color: theme.textSecondary }]}>{subtitle}</Text> : null}
    </View>
  );
}

/**
 * The title block takes the width left between the tile and the button, so a long title wraps and
 * does not push the button out of the row.
 */
const styles = StyleSheet.create({
  heading: { gap: 16, paddingHorizontal: 4, paddingBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tile: { width: 54, height: 54, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 19 },
  titleBlock: { flex: 1, gap: 7 },
  title: { ...font.bold, fontSize: 27, lineHeight: 38 },
  accent: { width: 38, height: 4, borderRadius: 2 },
  back: { width: 44, height: 44, borderRadius: 16 },
  subtitle: { ...font.regular, fontSize: 16, lineHeight: 26 },
});
