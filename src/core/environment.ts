import { build } from '@/platform/build';
import { ApiError } from './apiError';
import { resolveDevidApiUrl } from './market';

/** Checked when the app loads, so that a build with a wrong server address stops before it sends anything. */
const ENV = {
  appEnv: build.appEnv,
  apiBaseUrl: resolveDevidApiUrl(build.apiBaseUrl, build.appEnv),
};

/** The server's address, for the few requests that do not go through `http`. */
export function resolveApiBaseUrl(): string {
  const url = parseUrl(ENV.apiBaseUrl.trim());
  if (!url) throw new ApiError('An explicit valid API URL is required.', 'CONFIGURATION');
  const relaxed = ENV.appEnv === 'development' || ENV.appEnv === 'test';
  const loopback = /^(localhost|0\.0\.0\.0|\[::1\]|127\..*|.*\.localhost)$/i.test(url.hostname);
  const bare = !url.username && !url.password && !url.search && !url.hash;
  const permitted = url.protocol === 'https:' ? relaxed || !loopback : relaxed && url.protocol === 'http:';
  if (!permitted || !bare) {
    throw new ApiError('The configured API URL is not permitted in this environment.', 'CONFIGURATION');
  }
  return url.origin + url.pathname.replace(/\/+$/, '');
}

/** The address of a picture. The server may send a path without its own address. */
export const pictureAddress = (url: string) => (/^\/(?!\/)/.test(url) ? resolveApiBaseUrl() + url : url);

/**
 * Whether the app may open an address from an answer: https, or the development server, which runs on this machine
 * without a certificate.
 */
export function isSafeAddress(address: string): boolean {
  const url = parseUrl(address);
  const isOfDeveloper = build.appEnv === 'development' && url?.origin === parseUrl(build.apiBaseUrl)?.origin;
  return url?.protocol === 'https:' || isOfDeveloper;
}

function parseUrl(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}
