/** Opens a web page in a browser view above the app. The caller has to check the address, for example with `isSafeAddress`. */
export async function openWebPage(address: string): Promise<void> {
  const { openBrowserAsync } = await import('expo-web-browser');
  await openBrowserAsync(address);
}

/** Opens a web page on which the user completes a task. Resolves to whether the page ended by opening `returnLink`. */
export async function visitAndReturn(url: string, returnLink: string): Promise<boolean> {
  const { openAuthSessionAsync } = await import('expo-web-browser');
  const { type } = await openAuthSessionAsync(url, returnLink);
  return type === 'success';
}
