import type { Phone } from './phone.ts';

/** Takes the photo that proves the delivery. */
export async function takePhoto(phone: Phone): Promise<void> {
  await phone.attachPictures('Take a photo');
  await phone.sees('Proof is ready to review and submit.');
}

export async function sign(phone: Phone): Promise<void> {
  await phone.press('Customer signature');
  const paper = phone.page.getByTestId('signature');
  // The sheet takes no press while it appears.
  await phone.control('Confirm signature').click({ trial: true });
  const { x, y } = (await paper.boundingBox()) ?? { x: 0, y: 0 };
  await phone.page.mouse.move(x + 40, y + 60);
  await phone.page.mouse.down();
  await phone.page.mouse.move(x + 200, y + 180, { steps: 12 });
  await phone.page.mouse.up();
  await phone.press('Confirm signature');
  await phone.sees('Proof is ready to review and submit.');
}

export async function submit(phone: Phone): Promise<void> {
  await phone.press('Submit proof');
  await phone.page.getByRole('dialog').getByRole('button', { name: 'Submit proof' }).dblclick();
}
