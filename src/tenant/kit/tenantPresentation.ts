/*
 * Holds the shapes that several components of the console spread into their style lists, so a
 * change here reaches all of those places. The radius of `button` and `chip` is half their minimum
 * height, 25 of 50 and 22 of 44, which gives them fully round ends.
 */
import { StyleSheet } from 'react-native';
import { font } from '@/ui/theme/fonts';

/**
 * Without `as const` both values would widen to `string`, which the style types do not accept.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;

/** Shapes and text sizes of the console. The screens add the colours of the theme. */
export const tenantPresentation = StyleSheet.create({
  card: {
    gap: 14,
    padding: 20,
    borderRadius: 26,
    shadowOffset: { width: 0, height: 5 },
    shadowOpacity: 0.06,
    shadowRadius: 14,
    elevation: 2,
  },
  metric: { gap: 8, padding: 18, borderRadius: 23 },
  inset: { padding: 16, borderRadius: 19 },
  button: { ...centred, minHeight: 50, paddingHorizontal: 18, paddingVertical: 12, borderRadius: 25 },
  iconButton: { ...centred, minWidth: 44, minHeight: 44, borderRadius: 17 },
  chip: { ...centred, minHeight: 44, paddingHorizontal: 16, paddingVertical: 11, borderRadius: 22 },
  sectionTitle: { ...font.bold, fontSize: 18, lineHeight: 28 },
  body: { ...font.regular, fontSize: 13, lineHeight: 23 },
  buttonText: { ...font.semibold, fontSize: 13, lineHeight: 22 },
  menuItem: { minHeight: 76, paddingHorizontal: 20, paddingVertical: 18 },
});
