import Ionicons from '@expo/vector-icons/Ionicons';

/** Icons stand beside the words that say the same, so screen readers pass over them. */
export const silent = { 'aria-hidden': true };

Object.assign(Ionicons.defaultProps, silent);
