/** Whether the device can move opacity and transforms by itself, smoothly also while the app's code is busy. */
export const nativeDriver: boolean = true;
