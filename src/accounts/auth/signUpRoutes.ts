const signUpRoutes = {
  customer: '/(auth)/signup/customer',
  driver: '/(auth)/signup/driver',
  merchant: '/(auth)/signup/merchant',
  tenant: '/(auth)/signup/tenant',
} as const;

/** Nothing for those whom the platform itself takes in. */
export function signUpRoute(portal: string) {
  return Object.entries(signUpRoutes).find(([role]) => role === portal)?.[1];
}
