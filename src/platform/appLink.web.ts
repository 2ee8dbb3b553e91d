/** A browser would open an empty page, whatever apps there are. */
export async function openAppLink(link: string): Promise<void> {
  throw new Error(`A browser opens pages, not ${link}`);
}
