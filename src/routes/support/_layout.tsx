import { Stack } from 'expo-router';
import { PollsWhileSeen } from '@/ui/reads/PollsWhileSeen';

export default function SupportLayout() {
  return (
    <Stack
      screenOptions={{ headerShown: false }}
      screenLayout={({ children }) => <PollsWhileSeen>{children}</PollsWhileSeen>}
    />
  );
}
