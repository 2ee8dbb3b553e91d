/** Whether animations of opacity and transforms run natively, which keeps them smooth while JavaScript is busy. */
export const nativeDriver: boolean = true;
