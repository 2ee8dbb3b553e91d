/*
 * Shows a product's photos in a horizontal pager, with a row of dots below it if there is more
 * than one. A single width, derived from the window, sizes the pager and the pictures and turns
 * the scroll offset into the index of the photo in view. That index is the only state: scrolling
 * sets it and the dots read it.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { leftToRight } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { Picture } from '@/ui/widgets/Picture';
import { type ConfiguratorColors, SHEET_PADDING, SHEET_WIDTH } from './configuratorLook';

type ProductPhotosProps = { photos: string[]; name: string; colors: ConfiguratorColors };

/** Pager that shows one photo at a time, from left to right in both languages. */
export function ProductPhotos({ photos, name, colors }: ProductPhotosProps) {
  // The cap comes before the padding: a window of 375 gives 335, one of 1000 gives 620 - 40 = 580.
  const width = Math.min(useWindowDimensions().width, SHEET_WIDTH) - 2 * SHEET_PADDING;
  const height = Math.min(240, 0.68 * width);
  // Rounding moves the mark once half a page has passed: at a width of 335, an offset of 150 gives
  // 0 and 200 gives 1. The addresses are also the React keys, so they must not repeat.
  const [inView, setInView] = useState(0);

  return (
    <View style={[leftToRight, styles.photos]}>
      <SteadyScroll
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={64}
        onScroll={({ nativeEvent }) => setInView(Math.round(nativeEvent.contentOffset.x / width))}
        style={[styles.pager, { width, height }]}
      >
        {photos.map((photo) => (
          <Picture
            key={photo}
            uri={photo}
            label={name}
            fallback={<Ionicons name="image-outline" size={40} color={colors.muted} />}
            style={{ width, height, backgroundColor: colors.background }}
          />
        ))}
      </SteadyScroll>
      {photos.length > 1 && (
        <View style={styles.dots}>
          {photos.map((photo, index) => (
            <View
              key={photo}
              style={[
                styles.dot,
                index === inView
                  ? { width: 20, backgroundColor: colors.primary }
                  : { width: 6, backgroundColor: colors.border },
              ]}
            />
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { alignSelf: 'center', gap: 10 },
  pager: { flexGrow: 0, borderRadius: 22 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { height: 6, borderRadius: 3 },
});
