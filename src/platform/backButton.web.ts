/** Pages cannot handle a browser's back button. */
export function onBackButton(_goBack: () => void): () => void {
  return () => undefined;
}
