import { z } from 'zod';
import { optionalNumber } from '@/core/coercion';
import { optionalText } from '@/core/fields';

/** A text that every change sends back as it came, even if the app cannot read it. */
const invoiceText = z
  .unknown()
  .optional()
  .transform((value) => value ?? '');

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
    .object({ invoiceEmailFromName: invoiceText, invoiceFooterNote: invoiceText, invoiceEmailReplyTo: invoiceText })
    .catch({ invoiceEmailFromName: '', invoiceFooterNote: '', invoiceEmailReplyTo: '' }),
  /** Not shown here, and sent back as it came. */
  merchantAcceptanceTimeoutSeconds: z.unknown().default(null),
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
  const { invoiceSettings } = stored;
  return {
    ...stored,
    defaultLanguage: changes.defaultLanguage ?? stored.defaultLanguage ?? 'ar',
    defaultCurrency: changes.defaultCurrency ?? stored.defaultCurrency ?? 'SYP',
    invoiceSettings: {
      ...invoiceSettings,
      invoiceEmailReplyTo: changes.invoiceReplyTo?.trim() ?? invoiceSettings.invoiceEmailReplyTo,
    },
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
