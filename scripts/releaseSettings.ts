const LEGAL_PAGES = ['LEGAL_CENTER', 'PRIVACY', 'TERMS', 'ABOUT', 'ACCOUNT_DELETION', 'SUPPORT'];
const THIS_MACHINE = /^(localhost|0\.0\.0\.0|\[::1\]|127\..*|.*\.localhost)$/;
const KEY_SETTINGS = ['ANDROID_KEY_FILE', 'ANDROID_KEY_FILE_PASSWORD', 'ANDROID_KEY_ALIAS', 'ANDROID_KEY_PASSWORD'];

/**
 * Says what is wrong with the settings of a release, or nothing. The app itself refuses the same settings, but only on
 * the phones of its users. Addresses are compared as the app does: as addresses, not as texts.
 */
export function faultIn(settings: Record<string, string | undefined>): string | undefined {
  const setting = (name: string) => settings[`EXPO_PUBLIC_${name}`] ?? '';
  const address = (name: string) => (URL.canParse(setting(name)) ? new URL(setting(name)) : undefined);

  const environment = setting('APP_ENV');
  if (/^(development|test)$/.test(environment)) {
    return `EXPO_PUBLIC_APP_ENV is "${environment}". A release is built with "production", or without this setting.`;
  }
  const server = address('API_ORIGIN');
  if (!isBareHttps(server) || THIS_MACHINE.test(server.hostname)) {
    return 'EXPO_PUBLIC_API_ORIGIN has to be the address at which phones reach the server: with https:// and no path.';
  }
  const otherServer = address('API_BASE_URL');
  if (setting('API_BASE_URL') && (!isBareHttps(otherServer) || otherServer.origin !== server.origin)) {
    return 'EXPO_PUBLIC_API_BASE_URL names another server than EXPO_PUBLIC_API_ORIGIN. For development, it belongs in .env.development.';
  }

  const sites = ['SITE_ORIGIN', 'APP_ORIGIN'].filter((name) => setting(name));
  const unreadable = sites.find((name) => !address(name));
  if (unreadable) return `EXPO_PUBLIC_${unreadable} has to be an address that begins with https://.`;
  const hosts = sites.map((name) => address(name)?.hostname);
  for (const name of LEGAL_PAGES.map((page) => `${page}_URL`).filter((name) => setting(name).trim())) {
    const page = address(name);
    if (page?.protocol !== 'https:' || page.username || page.password || !hosts.includes(page.hostname)) {
      return `EXPO_PUBLIC_${name} has to be an https address on EXPO_PUBLIC_SITE_ORIGIN or EXPO_PUBLIC_APP_ORIGIN.`;
    }
  }
  return undefined;
}

/**
 * Says which key or credentials a release lacks, or nothing. The build itself would say so late, or never. The key
 * has to be in the environment, as `signing.gradle` reads no `.env` files.
 */
export function lackOf(
  environment: Record<string, string | undefined>,
  exists: (file: string) => boolean,
): string | undefined {
  const missing = KEY_SETTINGS.filter((name) => !environment[name]);
  if (missing.length > 0) {
    return `A release is signed with the owner's key. Please set ${missing.join(', ')} in the environment.`;
  }
  if (!exists(String(environment.ANDROID_KEY_FILE))) return 'ANDROID_KEY_FILE names a file that does not exist.';
  if (!exists('google-services.json')) {
    return 'google-services.json has to be beside package.json. Without it, stores and drivers would hear of orders only while the app is open.';
  }
  return undefined;
}

function isBareHttps(url: URL | undefined): url is URL {
  return url?.protocol === 'https:' && url.href === `${url.origin}/`;
}
