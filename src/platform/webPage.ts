/** Opens a page over the app, with a way back to it. Only for addresses that the caller has found safe. */
export async function openWebPage(address: string): Promise<void> {
  const { openBrowserAsync } = await import('expo-web-browser');
  await openBrowserAsync(address);
}

/** The same for a page on which somebody has something to do. Resolves to whether it has led back by that link. */
export async function visitAndReturn(url: string, returnLink: string): Promise<boolean> {
  const { openAuthSessionAsync } = await import('expo-web-browser');
  const { type } = await openAuthSessionAsync(url, returnLink);
  return type === 'success';
}
