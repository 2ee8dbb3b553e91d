/** Opens a page over the app, with a way back to it. Only for addresses that the caller has found safe. */
export async function openWebPage(address: string): Promise<void> {
  const { openBrowserAsync } = await import('expo-web-browser');
  await openBrowserAsync(address);
}
