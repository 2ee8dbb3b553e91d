import type { Phone } from './phone.ts';

export async function attachPhoto(phone: Phone, name: string, button = 'Attach file'): Promise<void> {
  await phone.attachPictures(button, [name]);
  await phone.control(`Preview: ${name}`).waitFor();
}

export async function lookAt(phone: Phone, name: string): Promise<void> {
  await phone.press(`Preview: ${name}`);
  await phone.page.getByRole('img', { name }).waitFor();
  await phone.press('Close');
}
