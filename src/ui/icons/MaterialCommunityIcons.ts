import createIconSet from '@expo/vector-icons/createIconSet';
import glyphs from './materialCommunityGlyphs.json';

/** The few icons of this set that the app ships. `scripts/icons.ts` adds more. */
const MaterialCommunityIcons = createIconSet(
  glyphs,
  'MaterialCommunityIcons',
  require('../../../assets/fonts/MaterialCommunityIcons.ttf'),
);

export default MaterialCommunityIcons;
