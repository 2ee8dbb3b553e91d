/** The kind of application for each role that needs an approval. */
export const applicationTypes = {
  tenant: 'TENANT_APPLICATION',
  merchant: 'MERCHANT_APPLICATION',
  driver: 'DRIVER_APPLICATION',
} as const;

export type ApplicantRole = keyof typeof applicationTypes;
export type ApplicationType = (typeof applicationTypes)[ApplicantRole];
