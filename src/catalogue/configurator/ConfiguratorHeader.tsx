/*
 * Draws the top of the configurator: a small centred bar, then a title above the product's name,
 * with a close button beside them. It holds no state and reports a press on the button through
 * onClose.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, Text, View } from 'react-native';
import type { Language } from '@/core/market';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { configuratorCopy } from './configurator.copy';
import { type ConfiguratorColors, SHEET_PADDING } from './configuratorLook';

type ConfiguratorHeaderProps = {
  name: string;
  language: Language;
  colors: ConfiguratorColors;
  /**
   * Applies to the close button, the one control here. ProductConfigurator sets it while it is
   * busy.
   */
  disabled: boolean;
  onClose: () => void;
};

export function ConfiguratorHeader({ name, language, colors, disabled, onClose }: ConfiguratorHeaderProps) {
  // The texts here are React Native's own Text, so each one is given localeText(language) itself.
  // It comes first in the list of styles, so the styles after it win where both set the same
  // property.
  const text = configuratorCopy[language];
  return (
    <>
      <View style={[styles.handle, { backgroundColor: colors.border }]} />
      <View style={styles.header}>
        <View style={styles.texts}>
          <Text style={[localeText(language), styles.eyebrow, { color: colors.muted }]}>{text.title}</Text>
          <Text role="heading" numberOfLines={3} style={[localeText(language), styles.name, { color: colors.text }]}>
            {name}
          </Text>
        </View>
        <ActionPressable
          label={text.close}
          disabled={disabled}
          onPress={onClose}
          style={[styles.close, { backgroundColor: colors.background, borderColor: colors.border }]}
        >
          <Ionicons name="close" size={21} color={colors.text} />
        </ActionPressable>
      </View>
    </>
  );
}

/**
 * `texts` takes the width that the button leaves, so a long name wraps instead of pushing the
 * button out. A radius of 22 is half of the button's 44, which makes it a circle.
 */
const styles = StyleSheet.create({
  handle: { alignSelf: 'center', width: 36, height: 4, marginTop: 10, borderRadius: 2 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: SHEET_PADDING,
    paddingTop: 10,
    paddingBottom: 4,
  },
  texts: { flex: 1 },
  eyebrow: { ...font.medium, fontSize: 12, lineHeight: 19 },
  name: { ...font.bold, fontSize: 20, lineHeight: 31 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 22 },
});
