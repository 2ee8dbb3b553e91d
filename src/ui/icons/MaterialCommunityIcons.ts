import createIconSet from '@expo/vector-icons/createIconSet';
import glyphs from './materialCommunityGlyphs.json';
import { silent } from './silentIcons';

/** The few icons of this set that the app ships. `scripts/icons.ts` adds more. */
const MaterialCommunityIcons = createIconSet(
  glyphs,
  'MaterialCommunityIcons',
  require('../../../assets/fonts/MaterialCommunityIcons.ttf'),
);

Object.assign(MaterialCommunityIcons.defaultProps, silent);

export default MaterialCommunityIcons;
