import { Stack } from 'expo-router';
import { PollsWhileSeen } from '@/ui/reads/PollsWhileSeen';

export default function SuperAdminLayout() {
  return (
    <Stack
      screenOptions={{ headerShown: false }}
      screenLayout={({ children }) => <PollsWhileSeen>{children}</PollsWhileSeen>}
    />
  );
}
