/*
 * Defines the colours, text styles, distances, corners and shadows of the commerce look, then
 * offers the sizes again under the names of the base tokens. A screen can thus switch between the
 * two sets by changing its import alone. The colours here are fixed and do not follow the light or
 * dark scheme.
 */
import { spacing as baseSpacing } from './baseTokens';

export const commerceBrand = {
  price: '#AD304B',
  priceDark: '#FF9FB2',
  primary: '#1677F2',
  onPrimary: '#FFFFFF',
  secondary: '#0B1E3A',
  /** Background for content that looks the same in both colour schemes. */
  night: '#102B56',
  accent: '#549AFF',
  success: '#18836B',
  warning: '#A46A15',
  error: '#C43F4D',
  info: '#356CA5',
  promotion: '#B14368',
  selected: '#E7F0FF',
  unselected: '#F0F5FC',
  disabled: '#A7B3C5',
  focus: '#1677F2',
  skeleton: '#E5EDF8',
} as const;

/**
 * Entries without a `fontWeight`, such as `body`, leave the weight to the style they are combined
 * with.
 */
export const commerceType = {
  display: { fontSize: 32, lineHeight: 42, fontWeight: '700' },
  pageTitle: { fontSize: 28, lineHeight: 38, fontWeight: '700' },
  sectionTitle: { fontSize: 19, lineHeight: 28, fontWeight: '600' },
  cardTitle: { fontSize: 15, lineHeight: 22, fontWeight: '600' },
  body: { fontSize: 15, lineHeight: 24 },
  secondary: { fontSize: 13, lineHeight: 21 },
  caption: { fontSize: 11, lineHeight: 17 },
  price: { fontSize: 15, lineHeight: 22, fontWeight: '700' },
  button: { fontSize: 14, lineHeight: 22, fontWeight: '600' },
  badge: { fontSize: 11, lineHeight: 16, fontWeight: '600' },
} as const;

/**
 * The names do not all match those of `spacing` below: `commerceSpace.xl` is 24, while
 * `spacing.xl` is `page`, 20.
 */
export const commerceSpace = {
  xs: 4,
  sm: 8,
  md: 12,
  lg: 16,
  xl: 24,
  page: 20,
  section: 24,
  cardGap: 10,
  compact: 6,
} as const;

export const commerceRadius = {
  small: 10,
  medium: 14,
  large: 20,
  card: 22,
  modal: 28,
  pill: 999,
  circular: 999,
} as const;

export const commerceShadows = {
  subtle: {
    shadowColor: '#183857',
    shadowOffset: { width: 0, height: 2 },
    shadowOpacity: 0.04,
    shadowRadius: 4,
    elevation: 1,
  },
  card: {
    shadowColor: '#183857',
    shadowOffset: { width: 0, height: 3 },
    shadowOpacity: 0.07,
    shadowRadius: 8,
    elevation: 2,
  },
  elevated: {
    shadowColor: '#183857',
    shadowOffset: { width: 0, height: 5 },
    shadowOpacity: 0.1,
    shadowRadius: 12,
    elevation: 4,
  },
  floating: {
    shadowColor: '#183857',
    shadowOffset: { width: 0, height: 6 },
    shadowOpacity: 0.12,
    shadowRadius: 14,
    elevation: 5,
  },
  modal: {
    shadowColor: '#071426',
    shadowOffset: { width: 0, height: 8 },
    shadowOpacity: 0.18,
    shadowRadius: 18,
    elevation: 8,
  },
} as const;

/*
 * Sizes for the screens of customers and stores. They have the same names as those in `baseTokens.ts`, so a screen
 * should import from one of the two files only.
 */
export { fontSize, fontWeight } from './baseTokens';

/**
 * The base values are spread first so that the commerce ones replace them. Only `xxxl` (32) and
 * `huge` (48) still come from the base, and a change to either there shows up here too.
 */
export const spacing = {
  ...baseSpacing,
  xs: commerceSpace.xs,
  sm: commerceSpace.sm,
  md: commerceSpace.md,
  lg: commerceSpace.lg,
  xl: commerceSpace.page,
  xxl: commerceSpace.section,
} as const;

/**
 * Nothing is spread here, so a step added to the base radii has to be added by hand. Most corners
 * are rounder than in the base: `sm` is 10 instead of 6, and `xl` 22 instead of 20.
 */
export const borderRadius = {
  sm: commerceRadius.small,
  md: commerceRadius.medium,
  lg: commerceRadius.large,
  xl: commerceRadius.card,
  xxl: commerceRadius.modal,
  full: commerceRadius.pill,
} as const;

/**
 * `xl` is the floating shadow. The stronger modal one has no step here and is reached through
 * `commerceShadows.modal`.
 */
export const shadows = {
  sm: commerceShadows.subtle,
  md: commerceShadows.card,
  lg: commerceShadows.elevated,
  xl: commerceShadows.floating,
} as const;
