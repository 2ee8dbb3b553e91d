/*
 * Defines one set of shapes and text sizes and exports it under two names, one for drivers and one
 * for merchants.
 */
import { StyleSheet } from 'react-native';

/** Sizes and text styles for the pages of a workspace. Colours come from the theme. */
const presets = StyleSheet.create({
  card: {
    borderRadius: 26,
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 0.07,
    shadowRadius: 10,
    elevation: 2,
  },
  inset: { borderRadius: 20 },
  button: { minHeight: 48, borderRadius: 25, paddingHorizontal: 18, alignItems: 'center', justifyContent: 'center' },
  iconButton: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  chip: {
    minHeight: 44,
    borderRadius: 24,
    paddingHorizontal: 14,
    paddingVertical: 9,
    alignItems: 'center',
    justifyContent: 'center',
  },
  input: { minHeight: 50, borderRadius: 17, paddingHorizontal: 14, fontSize: 14, lineHeight: 22 },
  pageTitle: { fontSize: 28, lineHeight: 39 },
  sectionTitle: { fontSize: 18, lineHeight: 27 },
  sheet: { borderTopStartRadius: 30, borderTopEndRadius: 30 },
});

/**
 * Both names refer to the same object, so a changed preset shows wherever either is used. For a
 * difference between the two, one of them needs a style sheet of its own.
 */
export const driverPresentation = presets;
export const merchantPresentation = presets;
