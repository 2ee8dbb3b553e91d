import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

type RefreshButtonProps = {
  label: string;
  onPress: () => unknown;
  /** Whether a read runs that this button has not started. */
  busy?: boolean;
};

/** Refresh button beside a title, for users who do not know that the page can be pulled down. */
export function RefreshButton({ label, onPress, busy }: RefreshButtonProps) {
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      busy={busy}
      style={[styles.button, { backgroundColor: theme.surfaceSecondary }]}
    >
      {({ busy: isReading }) =>
        isReading ? (
          <ActivityIndicator size="small" color={theme.text} />
        ) : (
          <Ionicons name="refresh-outline" size={21} color={theme.text} />
        )
      }
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 23 },
});
