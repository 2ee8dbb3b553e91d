/*
 * Checks the logo's size on its plate and the number of layers laid over it on the bare page. Both
 * tables go through draw, which sets the language and the window before it renders, so that the
 * first render already has them.
 */
import { render, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet } from 'react-native';
import { storage } from '@/platform/storage';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { NoltoHorizontalLogo } from './NoltoHorizontalLogo';

async function draw(logo: React.ReactElement, { language = 'en', windowWidth = 390 } = {}) {
  await storage.write('@nolto_sy_language', language);
  Dimensions.set({ window: { width: windowWidth, height: 800, scale: 2, fontScale: 1 } });
  await render(<I18nProvider>{logo}</I18nProvider>);
}

// The width is the window less 40, at least 120 and at most 280 (compact) or 340, less 32 of
// padding. So 300 gives 260 and then 228, and 150 gives 110, raised to 120, and then 88.
test.each([
  { windowWidth: 300, compact: true, width: 228 },
  { windowWidth: 1000, compact: true, width: 248 },
  { windowWidth: 1000, compact: false, width: 308 },
  { windowWidth: 150, compact: false, width: 88 },
])('in a window of $windowWidth the picture is $width wide', async ({ windowWidth, compact, width }) => {
  await draw(<NoltoHorizontalLogo compact={compact} />, { windowWidth });
  const picture = screen.getByRole('image', { name: 'NOLTO Devid' });
  expect(StyleSheet.flatten(picture.props.style)).toMatchObject({ width, height: width / 2 });
});

// Dark ink makes one layer and the Arabic corner a second; a dark ground needs neither.
test.each([
  { language: 'ar', isDark: false, layers: 2 },
  { language: 'en', isDark: false, layers: 1 },
  { language: 'ar', isDark: true, layers: 0 },
])('on the page, $language with dark $isDark has $layers layers over the picture', async (logo) => {
  await draw(<NoltoHorizontalLogo framed={false} isDark={logo.isDark} />, logo);
  expect(screen.container.queryAll((element) => element.props['aria-hidden'] === true)).toHaveLength(logo.layers);
});
