/*
 * Follows an overdue invoice from its notification to the paid state, with a long absence and a
 * dropped request in between.
 */
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'an operator opens the reminder of an overdue invoice, records its payment, and sees it as paid': async (phone) => {
    await phone.startSignedIn('tenant');
    await phone.press(/^Notifications, /);
    await phone.press('Payment or settlement');
    await phone.press(/An invoice of the platform is overdue/);
    await phone.press('View financial details');

    await phone.sees('Unpaid');
    await phone.field('Payment reference').fill('TRX-7');
    await phone.lookAway(() => phone.letPass(1800));
    // Typing goes on at the end of the field instead of filling it anew, so `TRX-7` becomes
    // `TRX-77` only if it outlived the absence.
    await phone.field('Payment reference').press('End');
    await phone.page.keyboard.type('7');
    planFault(phone.server.world, { kind: 'drop', path: '/api/tenant/billing/invoices', method: 'PATCH' });
    await phone.press('Save changes');
    await phone.sees(/connection/);
    await phone.press('Save changes');
    await phone.sees('The changes are saved.');

    await phone.letPass(3600);
    await phone.press('Payment portal');
    await phone.sees('Paid');
    // `\D` admits no digit beside the zero, so `100` would not pass.
    await phone.sees(/^Amount due: \D*0\D*SYP/);
  },
};
