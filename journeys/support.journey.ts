import type { Journeys } from './phone.ts';
import { attachPhoto, lookAt } from './ticketFiles.ts';

export const journeys: Journeys = {
  'a customer sends the support a photo, and both write at the same time': async (customer) => {
    await customer.startSignedIn('customer');
    await customer.start({ link: '/customer-support' });
    await customer.field('Subject').fill('Cold food');
    await customer.field('Message').fill('The soup came cold.');
    await attachPhoto(customer, 'soup.jpg', 'Attach file: New ticket');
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

    await agent.press('I reviewed the latest details: use this version');
    await agent.press('Resolved');
    await agent.press('Confirm update');
    await agent.sees('Resolution details');

    await customer.start({ link: '/customer-support' });
    await customer.sees('Resolution details');
    await customer.sees('Which store was it?');
  },
};
