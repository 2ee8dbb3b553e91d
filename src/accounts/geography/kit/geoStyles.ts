/*
 * Holds the measures that the geography controls share. Theme colours are missing on purpose of
 * structure: these styles are built once, when the module loads, and could not follow a change of
 * theme.
 */
import { StyleSheet } from 'react-native';
import { font } from '@/ui/theme/fonts';

/**
 * Not taken from the theme, so it is the same red in light and dark.
 */
export const GEO_DANGER = '#E44559';

/** The look of the geography screens. */
export const geoStyles = StyleSheet.create({
  card: { gap: 16, padding: 20, borderWidth: 1, borderRadius: 24 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  button: {
    minHeight: 44,
    gap: 7,
    paddingHorizontal: 13,
    paddingVertical: 12,
    borderRadius: 12,
  },
  input: { minHeight: 48, borderRadius: 14 },
  sheet: { maxWidth: 860, height: '90%', borderRadius: 26 },
  title: { ...font.bold, fontSize: 20, lineHeight: 31 },
  body: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
