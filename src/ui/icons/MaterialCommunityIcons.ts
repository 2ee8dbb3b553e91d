import createIconSet from '@expo/vector-icons/createIconSet';
import glyphs from './materialCommunityGlyphs.json';

/** The few icons of this set that the app uses. `scripts/icons.ts` adds one. */
const MaterialCommunityIcons = createIconSet(
  glyphs,
  'MaterialCommunityIcons',
  require('../../../assets/fonts/MaterialCommunityIcons.ttf'),
);

export default MaterialCommunityIcons;
