/**
 * Off, as browsers have no native driver and animations run in JavaScript there.
 */
export const nativeDriver = false;
