/*
 * Heads the profile with the merchant's avatar, name and store. A name that is still empty in the
 * form is replaced step by step, so the banner does not go blank while the merchant retypes it.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { EditableUserAvatar } from '@/ui/widgets/EditableUserAvatar';
import { profileCopy } from './profile.copy';

/** Names of the merchant and the store as typed in the forms below. The banner is dark in the light theme too. */
export function IdentityBanner({ name, store }: { name: string; store: string }) {
  const { language } = useI18n();
  // The signed-in user is the second choice for the name: a field holding just spaces trims to ''
  // and gives way to `user.name`, and without that to the general text.
  const { user } = useAuth();
  const copy = profileCopy[language];
  return (
    <View style={styles.banner}>
      <EditableUserAvatar size={56} showLabel={false} />
      <View style={styles.names}>
        <Text style={styles.small}>{copy.merchantRole}</Text>
        <Text numberOfLines={2} style={styles.name}>
          {name.trim() || user?.name || copy.accountCard}
        </Text>
        <Text numberOfLines={1} style={styles.small}>
          {store || copy.storeCard}
        </Text>
      </View>
      <Ionicons name="shield-checkmark-outline" size={22} color={commerceBrand.accent} />
    </View>
  );
}

/**
 * The text colours are fixed rather than taken from the theme, because the background is
 * `commerceBrand.night` in both themes and a dark theme text would be unreadable on it.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    padding: spacing.lg,
    borderRadius: borderRadius.xl,
    backgroundColor: commerceBrand.night,
  },
  names: { flex: 1 },
  name: { ...font.bold, color: '#FFFFFF', fontSize: 18, lineHeight: 29 },
  small: { ...font.medium, color: '#C7D7EE', fontSize: 13, lineHeight: 21 },
});
