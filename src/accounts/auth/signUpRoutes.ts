const signUpRoutes = {
  customer: '/(auth)/signup/customer',
  driver: '/(auth)/signup/driver',
  merchant: '/(auth)/signup/merchant',
  tenant: '/(auth)/signup/tenant',
} as const;

/** Undefined for support and superadmin, whose accounts the platform creates. */
export function signUpRoute(portal: string) {
  return Object.entries(signUpRoutes).find(([role]) => role === portal)?.[1];
}
