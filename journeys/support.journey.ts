import type { Journeys, Phone } from './phone.ts';

async function attachPhoto(phone: Phone, name: string): Promise<void> {
  const files = phone.page.waitForEvent('filechooser');
  await phone.press('Attach file: New ticket');
  const buffer = await phone.page.screenshot({ type: 'jpeg' });
  await (await files).setFiles({ name, mimeType: 'image/jpeg', buffer });
  await phone.control(`Preview: ${name}`).waitFor();
}

async function lookAt(phone: Phone, name: string): Promise<void> {
  await phone.press(`Preview: ${name}`);
  await phone.page.getByRole('img', { name }).waitFor();
  await phone.press('Close');
}

export const journeys: Journeys = {
  'a customer sends the support a photo, and both write at the same time': async (customer) => {
    await customer.startSignedIn('customer');
    await customer.start({ link: '/customer-support' });
    await customer.field('Subject').fill('Cold food');
    await customer.field('Message').fill('The soup came cold.');
    await attachPhoto(customer, 'soup.jpg');
    await customer.press('Create ticket');
    await customer.sees('Reply to the current ticket');

    const agent = await customer.another();
    await agent.startSignedIn('support');
    await agent.start({ link: '/support/tickets' });
    await agent.sees(/The soup came cold/);
    await lookAt(agent, 'soup.jpg');
    await agent.press('Add note');
    await agent.field('Write a case-bound note').fill('Which store was it?');

    await customer.field('Reply to the current ticket').fill('It was the second time.');
    await customer.press('Reply');
    await customer.sees(/It was the second time/);

    await agent.press('Save note');
    await agent.press('I reviewed the latest details: use this version');
    await agent.press('Resolved');
    await agent.press('Confirm update');
    await agent.sees('Resolution details');

    await customer.start({ link: '/customer-support' });
    await customer.sees(/Resolution details: .*Which store was it\?/);
  },
};
