/*
 * Gives the shared empty state the appearance used for drivers. The caller's props go through
 * toSharedProps, while the icon is also read here to build the picture. Sizes and the accent come
 * from the static sheet, and the colours that depend on the scheme are merged in on each render.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { EmptyState as SharedEmptyState } from '../controls/EmptyState';
import { filledWith } from '../controls/look';
import { font } from '../theme/fonts';
import { baseColors } from '../theme/palettes';
import { useTheme } from '../theme/useTheme';
import { type EmptyStateProps, toSharedProps } from './emptyStateProps';

/**
 * Taken from baseColors and not from the active theme, so the static sheet below can use it
 * outside a component. The two digits appended there are a hex alpha, which needs a six-digit hex
 * colour: 08 is 8/255, about 3%, and 25 is 37/255, about 15%.
 */
const { info } = baseColors;

/** Empty state for the driver's screens: a card as tall as its content. */
export function EmptyState(state: EmptyStateProps) {
  const { theme } = useTheme();
  // The look comes after the spread props, so it wins over a look among them. All three button
  // kinds get the same fill, so the kind makes no visible difference here.
  return (
    <SharedEmptyState
      {...toSharedProps(state)}
      look={{
        frame: { ...styles.card, backgroundColor: theme.card, borderColor: theme.cardBorder },
        picture: (
          <View style={styles.picture}>
            <View style={styles.tilted} />
            <View style={[styles.tile, { backgroundColor: theme.surfaceSecondary }]}>
              <Ionicons name={state.icon} size={29} color={info} />
            </View>
          </View>
        ),
        title: { ...styles.title, color: theme.text },
        body: { ...styles.description, color: theme.textSecondary },
        button: {
          frame: styles.action,
          label: styles.caption,
          primary: filledWith(info),
          secondary: filledWith(info),
          danger: filledWith(info),
          pressed: styles.pressed,
          busy: styles.pressed,
        },
      }}
    />
  );
}

/**
 * The tilted square is absolute and rendered first, so it lies behind the tile. Turned by 12
 * degrees, its 72 points with a radius of 25 span about 76, which still fits the picture's height
 * of 80.
 */
const styles = StyleSheet.create({
  card: { gap: 12, marginVertical: 8, padding: 26, borderRadius: 28, borderWidth: 1 },
  picture: { width: 94, height: 80, alignItems: 'center', justifyContent: 'center' },
  tilted: {
    position: 'absolute',
    width: 72,
    height: 72,
    borderRadius: 25,
    backgroundColor: `${info}08`,
    transform: [{ rotate: '-12deg' }],
  },
  tile: {
    width: 62,
    height: 62,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
    borderColor: `${info}25`,
  },
  title: { ...font.bold, fontSize: 19, lineHeight: 29 },
  description: { ...font.regular, maxWidth: 300, fontSize: 16, lineHeight: 26 },
  action: { minHeight: 56, marginTop: 8, paddingHorizontal: 26, borderRadius: 17 },
  pressed: { opacity: 0.8 },
  caption: { ...font.semibold, fontSize: 17, lineHeight: 27 },
});
