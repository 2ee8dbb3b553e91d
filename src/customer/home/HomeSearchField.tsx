import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { localeText } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useHomeLook } from './homeLook';

export function HomeSearchField() {
  const { language, copy, palette } = useHomeLook();
  const [text, setText] = useState('');

  function search() {
    const q = text.trim();
    openScreen(q ? { pathname: '/(customer)/explore', params: { q } } : '/(customer)/explore');
  }

  return (
    <View style={[styles.field, { backgroundColor: palette.cardElevated, borderColor: palette.border }]}>
      <Ionicons name="search" size={20} color={palette.muted} />
      <TextInput
        value={text}
        onChangeText={setText}
        onSubmitEditing={search}
        returnKeyType="search"
        aria-label={copy.searchPlaceholder}
        placeholder={copy.searchPlaceholder}
        placeholderTextColor={palette.faint}
        style={[styles.input, localeText(language), { color: palette.text }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    marginHorizontal: spacing.xl,
    paddingHorizontal: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  input: { ...font.regular, flex: 1, minHeight: 50, paddingVertical: 0, fontSize: 15, lineHeight: 24 },
});
