/*
 * Keeps the text typed on the home and, on submit, opens the explore screen with it, while typing
 * itself is reported to the parent.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SearchField } from '@/ui/controls/SearchField';
import { openScreen } from '@/ui/openScreen';
import { spacing } from '@/ui/theme/commerceTokens';
import { useHomeLook } from './homeLook';

export function HomeSearchField({ onTyping }: { onTyping: (isTyping: boolean) => void }) {
  const { copy } = useHomeLook();
  const [text, setText] = useState('');

  function search() {
    // "  shoes " is sent as q "shoes". Spaces alone trim to nothing, and explore then opens
    // without a q parameter.
    const q = text.trim();
    openScreen(q ? { pathname: '/(customer)/explore', params: { q } } : '/(customer)/explore');
  }

  return (
    <View style={styles.section}>
      <SearchField
        text={text}
        onChange={setText}
        onSubmit={search}
        onTyping={onTyping}
        placeholder={copy.searchPlaceholder}
      />
    </View>
  );
}

const styles = StyleSheet.create({ section: { paddingHorizontal: spacing.xl } });
