import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { IsSeenContext } from '@/core/isSeen';
import { build } from '@/platform/build';
import type { MapViewProps } from '@/platform/MapView';
import { useRead } from '@/ui/reads/useRead';
import { Text } from '../controls/Text';
import { borderRadius } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';

type LiveMapProps = Omit<MapViewProps, 'isDark' | 'isHidden'> & { height: number };

/** A map within a page. Shows a plain background until the map has loaded, and where it has no images. */
export function LiveMap({ height, ...map }: LiveMapProps) {
  const { theme, isDark } = useTheme();
  const isHidden = !use(IsSeenContext);
  // The map code is large and few screens need it, so it is loaded on demand. In a browser, that can fail like any
  // request.
  const { data: MapView } = useRead({
    queryKey: ['map-view'],
    queryFn: async () => (await import('@/platform/MapView')).MapView,
    staleTime: 'static',
  });

  return (
    <View style={[styles.frame, { height, backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}>
      {MapView && <MapView {...map} isDark={isDark} isHidden={isHidden} />}
      {build.mapPictures.credit !== '' && (
        <Text
          pointerEvents="none"
          style={[styles.credit, { color: theme.textSecondary, backgroundColor: `${theme.card}CC` }]}
        >
          {build.mapPictures.credit}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden', borderWidth: 1, borderRadius: borderRadius.lg, isolation: 'isolate' },
  credit: {
    ...font.regular,
    position: 'absolute',
    bottom: 0,
    end: 0,
    zIndex: 1000,
    paddingHorizontal: 8,
    fontSize: 10,
    lineHeight: 17,
  },
});
