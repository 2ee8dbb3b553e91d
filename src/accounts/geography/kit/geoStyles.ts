import { StyleSheet } from 'react-native';
import { font } from '@/ui/theme/fonts';

export const GEO_DANGER = '#E44559';

/** The look of the geography screens. */
export const geoStyles = StyleSheet.create({
  card: { gap: 16, padding: 20, borderWidth: 1, borderRadius: 24 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  button: {
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    paddingHorizontal: 13,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: 12,
  },
  input: {
    ...font.regular,
    minHeight: 48,
    paddingHorizontal: 15,
    paddingVertical: 13,
    borderWidth: 1,
    borderRadius: 14,
    fontSize: 15,
  },
  sheet: { maxWidth: 860, height: '90%', borderRadius: 26 },
  title: { ...font.bold, fontSize: 20, lineHeight: 31 },
  body: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
