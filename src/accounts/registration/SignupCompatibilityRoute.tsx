import { Redirect, useLocalSearchParams } from 'expo-router';
import { signUpRoute } from '../auth/signUpRoutes';

/** Older links name the role as a parameter. */
export function SignupCompatibilityRoute() {
  const { role } = useLocalSearchParams<{ role?: string }>();
  return <Redirect href={signUpRoute(role ?? '') ?? '/(auth)/signup/customer'} />;
}
