import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { DEVID, type Language } from '@/core/market';
import { DirectionRoot } from '@/platform/DirectionRoot';
import { useI18n } from '@/ui/language/I18nProvider';

const PLATE_PADDING = 16;
const LIGHT_GROUND_INK = '#102AA0';

const wordmarks = {
  ar: { picture: require('../../../assets/branding/devid/wordmark-ar.png'), label: DEVID.arabicName },
  en: { picture: require('../../../assets/branding/devid/wordmark-en.png'), label: DEVID.name },
} satisfies Record<Language, unknown>;

type LogoProps = { isDark?: boolean; framed?: boolean; compact?: boolean };

/** The product's name as a picture: on its own blue plate, or bare on the page. */
export function NoltoHorizontalLogo({ isDark = false, framed = true, compact = false }: LogoProps) {
  const { language } = useI18n();
  const window = useWindowDimensions();
  const outerWidth = Math.min(compact ? 280 : 340, Math.max(120, window.width - 40));

  if (!framed) return <BareWordmark language={language} width={outerWidth} isDark={isDark} />;

  const width = outerWidth - 2 * PLATE_PADDING;
  return (
    <LinearGradient
      colors={isDark ? ['#133D6B', '#09213E'] : ['#1553A0', '#092D5A']}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={[styles.plate, { width: outerWidth }]}
    >
      <Wordmark language={language} width={width} />
    </LinearGradient>
  );
}

function Wordmark({ language, width }: { language: Language; width: number }) {
  const { picture, label } = wordmarks[language];
  return (
    <Image
      source={picture}
      contentFit="contain"
      accessible
      accessibilityRole="image"
      accessibilityLabel={label}
      style={{ width, height: width / 2 }}
    />
  );
}

/**
 * The lettering is drawn in light ink for dark grounds. On a light ground a second copy of the picture, in dark ink,
 * covers the lettering and leaves the mark beside it in colour; the Arabic picture has a coloured corner as well. The
 * wordmark lies the same way in both languages, and so do its layers.
 */
function BareWordmark({ language, width, isDark }: { language: Language; width: number; isDark: boolean }) {
  return (
    <View style={[styles.bare, { width, height: width / 2 }]}>
      <DirectionRoot rightToLeft={false}>
        <Wordmark language={language} width={width} />
        {!isDark && (
          <CornerLayer
            language={language}
            pictureWidth={width}
            width={0.62 * width}
            height={width / 2}
            ink={LIGHT_GROUND_INK}
          />
        )}
        {!isDark && language === 'ar' && (
          <CornerLayer language={language} pictureWidth={width} width={0.15 * width} height={0.215 * width} />
        )}
      </DirectionRoot>
    </View>
  );
}

type CornerLayerProps = { language: Language; pictureWidth: number; width: number; height: number; ink?: string };

/** Shows the top right corner of the wordmark, exactly over the same corner of the picture below. */
function CornerLayer({ language, pictureWidth, width, height, ink }: CornerLayerProps) {
  return (
    <View aria-hidden style={[styles.corner, styles.layer, { width, height }]}>
      <Image
        source={wordmarks[language].picture}
        contentFit="contain"
        tintColor={ink}
        style={[styles.corner, { width: pictureWidth, height: pictureWidth / 2 }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  plate: {
    alignSelf: 'center',
    alignItems: 'center',
    maxWidth: 340,
    marginBottom: 24,
    paddingHorizontal: PLATE_PADDING,
    paddingVertical: 4,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: '#397BC047',
  },
  bare: { alignSelf: 'center', maxWidth: 340 },
  corner: { position: 'absolute', top: 0, end: 0 },
  layer: { overflow: 'hidden', pointerEvents: 'none' },
});
