/*
 * Shows the chosen option on a button that opens a panel with a search field and the list of
 * options. The parent owns the value, while this component keeps only whether the panel is open,
 * the search text and whether the panel is low. Choosing an option reports its `id` and closes the
 * panel; the new choice shows once the parent passes it back as `value`.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { eachOnce } from '@/core/listOf';
import { Text } from '../../controls/Text';
import { finds } from '../../input/finds';
import { SteadyScroll } from '../../page/SteadyScroll';
import { PanelLayer } from '../../widgets/PanelLayer';
import { CodField } from './CodFields';
import { CodButton, CodText } from './CodParts';
import { COD_SCRIM, codStyles, useCodUI } from './useCodUI';

/** An option with an empty `id` can be chosen like any other. Screens use it for "all". */
type CodOption = { id: string; name: string };

/**
 * Panel height below which the close button moves up beside the title, to leave room for the options. That happens in a
 * low window and above the keyboard.
 */
const ENOUGH_HEIGHT = 420;

type CodChoiceProps = {
  label: string;
  value: string;
  options: CodOption[];
  onChange: (id: string) => void;
  disabled?: boolean;
};

export function CodChoice({ label, value, options, onChange, disabled }: CodChoiceProps) {
  const { palette, language, t } = useCodUI();
  const [isOpen, setIsOpen] = useState(false);
  const [search, setSearch] = useState('');
  const window = useWindowDimensions();
  const [isLow, setIsLow] = useState(false);
  // `||` also replaces an empty name, so the button always has a text. A `value` that matches no
  // option shows the same prompt.
  const chosen = options.find((option) => option.id === value)?.name || t('Select', 'اختيار');
  // `id` is the key of each list row, and keys have to differ, so the options go through
  // `eachOnce` first. An empty search keeps them all.
  const matches = eachOnce(options).filter(({ name }) => finds(search, [name]));
  const close = () => setIsOpen(false);

  // Clears the search, so that the next opening lists every option. Closing without a choice
  // leaves the search text in place. `onChange` is also called when the option was already chosen.
  function choose(id: string) {
    onChange(id);
    setSearch('');
    close();
  }

  // One element for two places: beside the title when the panel is low, otherwise below the list.
  const closeButton = <CodButton secondary label={t('Close', 'إغلاق')} onPress={close} />;

  return (
    <View style={styles.field}>
      <CodText>{label}</CodText>
      <CodButton
        secondary
        icon="chevron-down"
        label={chosen}
        spokenLabel={`${label}: ${chosen}`}
        disabled={disabled}
        onPress={() => setIsOpen(true)}
      />
      <PanelLayer
        visible={isOpen}
        language={language}
        onRequestClose={close}
        scrimStyle={styles.scrim}
        panelStyle={[
          styles.panel,
          { height: Math.max(window.height * 0.75, ENOUGH_HEIGHT), backgroundColor: palette.card },
        ]}
      >
        <View
          onLayout={({ nativeEvent }) => setIsLow(nativeEvent.layout.height < ENOUGH_HEIGHT)}
          style={[styles.content, isLow && styles.lowContent]}
        >
          <View style={styles.heading}>
            <Text role="heading" style={[codStyles.title, styles.title, { color: palette.text }]}>
              {label}
            </Text>
            {isLow && closeButton}
          </View>
          <CodField label={t('Search', 'بحث')} value={search} onChange={setSearch} maxLength={160} />
          <FlatList
            renderScrollComponent={(scroll) => <SteadyScroll {...scroll} />}
            data={matches}
            keyExtractor={(option) => option.id}
            renderItem={({ item }) => (
              <CodButton label={item.name} selected={item.id === value} onPress={() => choose(item.id)} />
            )}
            ListEmptyComponent={<CodText muted>{t('No matching options.', 'لا توجد خيارات مطابقة.')}</CodText>}
            style={styles.list}
            contentContainerStyle={styles.options}
          />
          {!isLow && closeButton}
        </View>
      </PanelLayer>
    </View>
  );
}

/**
 * `flexShrink` lets the panel become lower than the height it asks for, which is at least
 * `ENOUGH_HEIGHT`; without it the low layout would not be reached. In a window 440 high it asks
 * for 420, but the scrim's padding of 24 on both sides leaves 392. `content` fills the panel by
 * `flex`, so the smaller padding of `lowContent` does not change the measured height and switch
 * the layout back.
 */
const styles = StyleSheet.create({
  field: { gap: 6 },
  scrim: { padding: 24, backgroundColor: COD_SCRIM },
  panel: { maxWidth: 700, flexShrink: 1 },
  content: { flex: 1, gap: 14, padding: 20 },
  lowContent: { gap: 8, padding: 14 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { flex: 1 },
  list: { flex: 1 },
  options: { gap: 9 },
});
