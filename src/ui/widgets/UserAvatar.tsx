import { Image } from 'expo-image';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { Text } from '../controls/Text';
import { initialsText } from '../locale/locale';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';

/** The signed-in person's photo, or their initials. */
export function UserAvatar({ size = 72 }: { size?: number }) {
  const { theme } = useTheme();
  const { user } = useAuth();
  const photo = user?.avatarUrl?.trim();
  const initials = <Initials user={user} size={size} />;

  return (
    <View
      style={[
        styles.box,
        { width: size, height: size, borderRadius: avatarRadius(size) },
        { borderColor: theme.border, backgroundColor: theme.surfaceSecondary },
      ]}
    >
      {photo ? <Photo key={photo} uri={photo} fallback={initials} /> : initials}
    </View>
  );
}

export function avatarRadius(size: number): number {
  return Math.round(size * 0.34);
}

/** Has the address as its key, so that a new photo is tried also after one that did not load. */
function Photo({ uri, fallback }: { uri: string; fallback: ReactNode }) {
  const [isBroken, setIsBroken] = useState(false);
  if (isBroken) return fallback;
  return <Image source={{ uri }} contentFit="cover" onError={() => setIsBroken(true)} style={styles.photo} />;
}

function Initials({ user, size }: { user: MobileSession | null; size: number }) {
  const { theme } = useTheme();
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
  const name = user?.name.trim() || user?.email.trim() || 'N';
  return initialsText(name.split(/\s+/, 2).map(([letter]) => letter));
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', borderWidth: 1, overflow: 'hidden' },
  photo: { width: '100%', height: '100%' },
  initials: font.bold,
});
