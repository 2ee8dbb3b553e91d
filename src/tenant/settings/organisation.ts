import { z } from 'zod';
import { asString, optionalNumber } from '@/core/coercion';
import { optionalText } from '@/core/fields';

const plainText = z
  .unknown()
  .optional()
  .transform((value) => asString(value));

/** What the organisation pays for the platform. */
const billing = z.object({
  commissionRule: z
    .object({ type: optionalText, value: z.unknown().optional().transform(optionalNumber), currency: optionalText })
    .optional()
    .catch(undefined),
  currency: optionalText,
  /** In major units (pounds). */
  baseAmount: z.unknown().optional().transform(optionalNumber),
});
export type PlatformTerms = z.infer<typeof billing>;

const organisation = z.object({
  tenantDisplayName: optionalText,
  name: optionalText,
  supportEmail: optionalText,
  status: optionalText,
  accountStatus: optionalText,
  defaultLanguage: optionalText,
  defaultCurrency: optionalText,
  invoiceSettings: z
    .object({ invoiceEmailFromName: plainText, invoiceFooterNote: plainText, invoiceEmailReplyTo: plainText })
    .catch({ invoiceEmailFromName: '', invoiceFooterNote: '', invoiceEmailReplyTo: '' }),
  merchantAcceptanceTimeoutSeconds: z.number().nullable().catch(null),
  billing: billing.optional().catch(undefined),
  /** Version of the record. A change has to name it. */
  updatedAt: optionalText,
});
export type TenantProfile = z.infer<typeof organisation>;

export const tenantProfileSchema = z
  .object({ tenant: organisation.nullish() })
  .transform(({ tenant }) => tenant ?? null);

/** Only what the user has changed. Everything else is kept, even a value that the app does not offer. */
export type OrganisationChanges = { invoiceReplyTo?: string; defaultLanguage?: string; defaultCurrency?: string };

export function withChanges(stored: TenantProfile, changes: OrganisationChanges): TenantProfile {
  const { invoiceReplyTo = stored.invoiceSettings.invoiceEmailReplyTo } = changes;
  return {
    ...stored,
    defaultLanguage: changes.defaultLanguage ?? stored.defaultLanguage ?? 'ar',
    defaultCurrency: changes.defaultCurrency ?? stored.defaultCurrency ?? 'SYP',
    invoiceSettings: { ...stored.invoiceSettings, invoiceEmailReplyTo: invoiceReplyTo.trim() },
  };
}

export function organisationBody(organisation: TenantProfile) {
  const { updatedAt, merchantAcceptanceTimeoutSeconds, defaultLanguage, defaultCurrency, invoiceSettings } =
    organisation;
  return {
    operation: 'SYSTEM',
    expectedUpdatedAt: updatedAt,
    merchantAcceptanceTimeoutSeconds,
    defaultLanguage,
    defaultCurrency,
    invoiceSettings,
  };
}
