/** The kind of application for each role that needs an approval. */
export const applicantTypes = {
  tenant: 'TENANT_APPLICATION',
  merchant: 'MERCHANT_APPLICATION',
  driver: 'DRIVER_APPLICATION',
} as const;

export type ApplicantRole = keyof typeof applicantTypes;
export type ApplicationType = (typeof applicantTypes)[ApplicantRole];
