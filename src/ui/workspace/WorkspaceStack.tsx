import { Stack } from 'expo-router';
import { ReadsWhileSeen } from '../reads/ReadsWhileSeen';

/** Layout of a workspace without a tab bar: its screens lie on top of each other. */
export function WorkspaceStack() {
  return (
    <Stack
      screenOptions={{ headerShown: false }}
      screenLayout={({ children }) => <ReadsWhileSeen>{children}</ReadsWhileSeen>}
    />
  );
}
