import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { IconName } from '../dialogs/premiumDialog';
import { useTheme } from '../theme/useTheme';
import { Button } from './Button';
import { useLook } from './look';
import { Text } from './Text';

export type EmptyStateProps = {
  icon: IconName;
  title: string;
  body?: string;
  action?: { label: string; onPress: () => unknown; icon?: IconName };
};

/** Stands where a list has nothing to show: there is nothing yet, or it could not be read. */
export function EmptyState({ icon, title, body, action }: EmptyStateProps) {
  const { theme } = useTheme();
  const { card } = useLook();
  return (
    <View accessibilityLiveRegion="polite" style={[card.frame, styles.card]}>
      <View style={[styles.plate, { backgroundColor: `${theme.tint}18` }]}>
        <Ionicons name={icon} size={30} color={theme.tint} />
      </View>
      <Text style={[card.title, styles.centred]}>{title}</Text>
      {body && <Text style={[card.subtitle, styles.centred]}>{body}</Text>}
      {action && <Button {...action} style={styles.action} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 8, paddingVertical: 32, borderWidth: 1 },
  plate: { width: 68, height: 68, alignItems: 'center', justifyContent: 'center', marginBottom: 8, borderRadius: 22 },
  centred: { textAlign: 'center' },
  action: { minWidth: 180, marginTop: 8 },
});
