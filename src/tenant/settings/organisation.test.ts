/*
 * Checks that parsing, changing and rebuilding an organisation keeps what the change does not
 * name, be it absent or a footer note that is an object.
 */
import { organisationBody, tenantProfileSchema, withChanges } from './organisation';

const texts = { invoiceEmailFromName: 'Devid', invoiceFooterNote: '', invoiceEmailReplyTo: '' };

test.each([
  [{}, { merchantAcceptanceTimeoutSeconds: null, invoiceSettings: { ...texts, invoiceEmailFromName: '' } }],
  [
    { merchantAcceptanceTimeoutSeconds: '180', invoiceSettings: { ...texts, invoiceFooterNote: { ar: 'شكرًا' } } },
    { merchantAcceptanceTimeoutSeconds: '180', invoiceSettings: { ...texts, invoiceFooterNote: { ar: 'شكرًا' } } },
  ],
])('a change of the language keeps %j, whether the app can read it or not', (tenant, kept) => {
  // Without invoice settings the schema falls back to three empty texts, and a missing timeout
  // becomes null.
  const stored = tenantProfileSchema.parse({ tenant });
  expect(stored && organisationBody(withChanges(stored, { defaultLanguage: 'en' }))).toMatchObject(kept);
});
