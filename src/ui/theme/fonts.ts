import type { TextStyle } from 'react-native';
import { layoutDirection } from '@/platform/layoutDirection';

type Faces = Record<'regular' | 'medium' | 'semibold' | 'bold', TextStyle>;

// Each weight is a family of its own. A `fontWeight` beside it would make Android look for another file and give up.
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
 * The faces of the app, to be spread into a text's style. Inter has no Arabic letters, and the ones that stand in for
 * them are thin in every weight; so an app that runs in Arabic takes the device's own typeface, which has both
 * scripts. A change of language restarts the app, so this is settled once.
 */
export const font: Faces = layoutDirection.isRightToLeft() ? systemFace : inter;

const weightOf = new Map(
  (['regular', 'medium', 'semibold', 'bold'] as const).map((face) => [
    inter[face].fontFamily,
    { fontFamily: 'sans-serif', ...systemFace[face] },
  ]),
);

/** The device's own typeface in the weight of one of the app's, for an Arabic name in an English app. */
export function systemFaceFor({ fontFamily }: TextStyle): TextStyle | undefined {
  return weightOf.get(fontFamily);
}
