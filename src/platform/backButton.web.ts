/** A browser keeps its back button to itself. */
export function onBackButton(_goBack: () => void): () => void {
  return () => undefined;
}
