import type { TextStyle } from 'react-native';
import { layoutDirection } from '@/platform/layoutDirection';

type Faces = Record<'regular' | 'medium' | 'semibold' | 'bold', TextStyle>;

// Each weight is a font family of its own. A `fontWeight` beside it would make Android look for another file and fall
// back to a system font.
const inter: Faces = {
  regular: { fontFamily: 'Inter_400Regular' },
  medium: { fontFamily: 'Inter_500Medium' },
  semibold: { fontFamily: 'Inter_600SemiBold' },
  bold: { fontFamily: 'Inter_700Bold' },
};

const systemFace: Faces = {
  regular: { fontWeight: '400' },
  medium: { fontWeight: '500' },
  semibold: { fontWeight: '600' },
  bold: { fontWeight: '700' },
};

/**
 * Fonts of the app, to spread into a text style. Inter has no Arabic letters, and Android's replacements are thin in
 * every weight. An app that runs in Arabic therefore uses the system font, which has both scripts. This is decided
 * once, as a change of language restarts the app.
 */
export const font: Faces = layoutDirection.isRightToLeft() ? systemFace : inter;

const weightOf = new Map(
  (['regular', 'medium', 'semibold', 'bold'] as const).map((face) => [
    inter[face].fontFamily,
    { fontFamily: 'sans-serif', ...systemFace[face] },
  ]),
);

/** The system font in the weight of one of the app's fonts, for Arabic words in an English app. */
export function systemFaceFor({ fontFamily }: TextStyle): TextStyle | undefined {
  return weightOf.get(fontFamily);
}
