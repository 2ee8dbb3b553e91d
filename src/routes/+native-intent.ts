/** A link opens the path it names. Whether the person may see that screen is decided there, not here. */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string {
  return path || '/';
}
