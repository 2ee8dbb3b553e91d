/*
 * Checks which look `mobileV2Palette` picks for a scheme, comparing only the listed fields of the
 * result.
 */
import { commerceDark, commerceLight, getTheme } from '../../theme/palettes';
import { mobileV2Palette } from './palette';

const base = getTheme(false, 'customer');

// The third scheme is a copy of `commerceLight`: equal colours but another object, so it gets the
// red `#D9535F` instead of `#C43F4D`. In the last row the background follows from `isDark`, not
// from the colours of `base`.
test.each([
  ['a customer or merchant screen', false, commerceLight, { commerce: true, card: '#FFFFFF', red: '#C43F4D' }],
  ['the same in the dark', true, commerceDark, { commerce: true, card: '#0B1728', red: '#F39B96' }],
  ['a scheme with the same colours', false, { ...commerceLight }, { commerce: false, tenant: false, red: '#D9535F' }],
  ['a driver screen', false, { ...base, driverPresentation: true as const }, { commerce: true, tenant: false }],
  ['a tenant screen', true, { ...base, tenantPresentation: true as const }, { commerce: true, tenant: true }],
  ['any other screen', true, base, { commerce: false, tenant: false, background: '#081426' }],
])('%s has its own look', (_screen, isDark, theme, look) => {
  expect(mobileV2Palette(isDark, theme)).toMatchObject(look);
});
