/**
 * Nothing to load: Android installs the fonts with the app, as `app.json` tells the plugin of expo-font. Loading them
 * takes free storage, and a phone without any could not start the app.
 */
export function useAppFonts(): { loaded: boolean; error: Error | null } {
  return { loaded: true, error: null };
}
