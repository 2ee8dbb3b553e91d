/*
 * Draws the signed-in user's picture in a rounded box and hands `Picture` the initials as its
 * fallback. Box, corners and letters all follow from `size`, and without a user the letter is N.
 */
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { Text } from '../controls/Text';
import { initialsText } from '../locale/locale';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { Picture } from './Picture';

/** Photo of the signed-in user, or their initials. */
export function UserAvatar({ size = 72 }: { size?: number }) {
  const { theme } = useTheme();
  const { user } = useAuth();

  return (
    <View
      style={[
        styles.box,
        { width: size, height: size, borderRadius: avatarRadius(size) },
        { borderColor: theme.border, backgroundColor: theme.surfaceSecondary },
      ]}
    >
      <Picture uri={user?.avatarUrl?.trim()} fallback={<Initials user={user} size={size} />} style={styles.photo} />
    </View>
  );
}

export function avatarRadius(size: number): number {
  return Math.round(size * 0.34);
}

function Initials({ user, size }: { user: MobileSession | null; size: number }) {
  const { theme } = useTheme();
  // The default size of 72 gives 24 here; sizes of 45 or less give the minimum of 15.
  const fontSize = Math.max(15, Math.round(size * 0.34));
  return (
    <Text
      allowFontScaling={false}
      style={[styles.initials, { color: theme.tint, fontSize, lineHeight: Math.round(fontSize * 1.5) }]}
    >
      {initialsOf(user)}
    </Text>
  );
}

export function initialsOf(user: Pick<MobileSession, 'name' | 'email'> | null): string {
  // `||` and not `??`, because a name of spaces trims to an empty string and has to give way to
  // the address. Trimming also keeps `split` from yielding an empty first word, which has no
  // letter.
  const name = user?.name.trim() || user?.email.trim() || 'N';
  // The limit of 2 drops later words: "layla al haddad" gives "l" and "a".
  return initialsText(name.split(/\s+/, 2).map(([letter]) => letter));
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', borderWidth: 1, overflow: 'hidden' },
  photo: { width: '100%', height: '100%' },
  initials: font.bold,
});
