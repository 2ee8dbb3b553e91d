import Ionicons from '@expo/vector-icons/Ionicons';
import { Image } from 'expo-image';
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';
import { pictureAddress } from '@/core/environment';
import { Text } from '../controls/Text';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { ActionPressable } from '../widgets/ActionPressable';
import { proofCopy } from './proof.copy';

type ProofImageProps = {
  uri: string;
  label: string;
  /** Names the picture on the phone, if its address may change. */
  cacheKey?: string;
  /** For the full-screen view: fills a dark screen, instead of a white tile. */
  expanded?: boolean;
  onOpen?: () => void;
};

/**
 * Shows the whole picture without cropping it. If it cannot be loaded, a message with a retry button takes its place.
 */
export function ProofImage({ uri, label, cacheKey, expanded = false, onOpen }: ProofImageProps) {
  const copy = proofCopy[useI18n().language];
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const [attempt, setAttempt] = useState(0);
  const ink = expanded ? '#FFFFFF' : '#0B1E3A';

  if (state === 'failed') {
    const retry = () => {
      setAttempt(attempt + 1);
      setState('loading');
    };
    return (
      <View style={[styles.surface, expanded ? styles.whole : styles.tile]}>
        <Ionicons name="image-outline" size={34} color={ink} />
        <Text style={[styles.text, { color: ink }]}>{copy.error}</Text>
        <ActionPressable label={`${copy.retry}: ${label}`} onPress={retry} style={[styles.retry, { borderColor: ink }]}>
          <Text style={[styles.text, { color: ink }]}>{copy.retry}</Text>
        </ActionPressable>
      </View>
    );
  }
  return (
    <Pressable
      disabled={!onOpen}
      onPress={onOpen}
      role={onOpen && 'button'}
      aria-label={onOpen && `${label} · ${copy.open}`}
      style={[styles.surface, expanded ? styles.whole : styles.tile]}
    >
      <Image
        key={`${cacheKey ?? uri} ${attempt}`}
        source={{ uri: pictureAddress(uri), cacheKey }}
        contentFit="contain"
        // A picture sent as a data URI must not stay on the phone.
        cachePolicy={uri.startsWith('data:') ? 'none' : undefined}
        accessibilityLabel={label}
        onLoad={() => setState('loaded')}
        onError={() => setState('failed')}
        style={[expanded ? styles.detailed : StyleSheet.absoluteFill, styles.picture]}
      />
      {state === 'loading' && <ActivityIndicator size="large" color={ink} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  surface: { alignItems: 'center', justifyContent: 'center', gap: 8 },
  // In a browser, the mouse would drag the picture itself.
  picture: { pointerEvents: 'none' },
  whole: { flex: 1 },
  // Android reads a picture in the size of its view, and this one is to be enlarged.
  detailed: {
    position: 'absolute',
    top: '-100%',
    start: '-100%',
    width: '300%',
    height: '300%',
    transform: [{ scale: 1 / 3 }],
  },
  tile: { height: 260, backgroundColor: '#FFFFFF' },
  text: { ...font.medium, fontSize: 14, lineHeight: 23 },
  retry: { justifyContent: 'center', paddingHorizontal: 18, borderWidth: 1, borderRadius: 22 },
});
