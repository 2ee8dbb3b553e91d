/*
 * Shows a modal sheet with a search field and a list of options, of which one can be selected. The
 * typed text is the only state kept here; the caller owns the value and whether the sheet is
 * visible. Each render filters the options by that text, and a press on a row goes through
 * `select`, which reports a changed id and then asks the caller to close.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useRef, useState } from 'react';
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { eachOnce } from '@/core/listOf';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { finds } from '../input/finds';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { SteadyScroll } from '../page/SteadyScroll';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';
import { ModalLayer } from '../widgets/ModalLayer';
import { BackdropShield } from '../widgets/PressShield';
import { SheetHeader } from '../widgets/SheetHeader';
import { SearchField } from './SearchField';
import { Text } from './Text';

/**
 * Most options for which the sheet is only as tall as its list. A longer list keeps the full height, so that the sheet
 * does not shrink while the user searches.
 */
const SHORT_LIST = 6;

/**
 * `id` is the key of the row and what is compared with the value, so two options in a list must
 * not share one. The search looks only at `label`.
 */
export type Option = { id: string; label: string };

/**
 * Used here as the placeholder of the search field, and by `Picker` for a box in which nothing is
 * chosen.
 */
export const pickerCopy = copyByLanguage({ select: { ar: 'اختر', en: 'Select' } });

type OptionSheetProps = {
  visible: boolean;
  title: string;
  options: readonly Option[];
  /**
   * Id of the selected option. If no option has it, no row is marked.
   */
  value: string;
  /**
   * Called before `onClose`, and only with an id that differs from `value`.
   */
  onSelect: (id: string) => void;
  onClose: () => void;
};

export function OptionSheet({ visible, title, options, value, onSelect, onClose }: OptionSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const list = useRef<FlatList<Option>>(null);
  const [search, setSearch] = useState('');
  // The order of the filter and the sheet height are independent: the height below depends on
  // `options`, not on `matches`, so a search that finds nothing leaves a long sheet as tall as
  // before.
  const matches = eachOnce(options).filter((option) => finds(search, [option.label]));
  // In a window 800 high this is 656. With seven options the sheet has exactly that height; with
  // six or fewer it is only the upper limit.
  const tallest = window.height * 0.82;
  const selectText = pickerCopy[language].select;

  // `search` still holds the previous text after `setSearch`, because the new state arrives with
  // the next render. So the comparison is between old and new text.
  function changeSearch(text: string) {
    setSearch(text);
    // A changed search brings other rows, which should be read from the first one. Going from
    // "hom" to "hom " changes nothing but a space, so the list stays where it is. The jump is not
    // animated, as the old rows are about to be replaced.
    if (text.trim() !== search.trim()) list.current?.scrollToOffset({ offset: 0, animated: false });
  }

  function select(id: string) {
    // Choosing the same option again only closes the sheet. Forms clear dependent fields in `onSelect`.
    if (id !== value) onSelect(id);
    // The text is state of this component, which stays mounted while the sheet is hidden. Without
    // the reset, the next opening after a choice would show a filtered list.
    setSearch('');
    onClose();
  }

  return (
    <ModalLayer visible={visible} animationType="fade" language={language} onRequestClose={onClose}>
      <KeyboardAvoidingView
        behavior="height"
        style={[styles.backdrop, { paddingTop: Math.max(insets.top, 16), paddingBottom: Math.max(insets.bottom, 16) }]}
      >
        {/* A tap beside the sheet closes it. Screen readers use the close button instead. */}
        <Pressable accessible={false} focusable={false} onPress={onClose} style={StyleSheet.absoluteFill} />
        <BackdropShield />
        <View
          role="dialog"
          aria-modal
          style={[
            styles.sheet,
            { maxHeight: tallest, backgroundColor: theme.surface, borderColor: theme.border },
            options.length > SHORT_LIST && { height: tallest },
          ]}
        >
          <SheetHeader
            title={title}
            language={language}
            onClose={onClose}
            titleStyle={styles.title}
            style={styles.header}
          />
          <SearchField text={search} onChange={changeSearch} placeholder={selectText} />
          <FlatList
            renderScrollComponent={(scroll) => <SteadyScroll {...scroll} />}
            ref={list}
            data={matches}
            keyExtractor={(option) => option.id}
            renderItem={({ item }) => (
              <OptionRow label={item.label} selected={item.id === value} onPress={() => select(item.id)} />
            )}
            initialNumToRender={18}
            maxToRenderPerBatch={24}
            windowSize={9}
            style={styles.list}
            contentContainerStyle={styles.rows}
          />
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

function OptionRow({ label, selected, onPress }: { label: string; selected: boolean; onPress: () => void }) {
  const { theme, isDark, colors } = useTheme();
  // The digits 17 after the tint make it about 9% opaque (23 of 255), which needs a tint in
  // six-digit hex. The selected row also gets a check mark, so that colour is not its only sign.
  const look = selected
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}17` }
    : { borderColor: theme.border, backgroundColor: isDark ? theme.surfaceSecondary : colors.white };
  return (
    <ActionPressable label={label} role="radio" checked={selected} onPress={onPress} style={[styles.row, look]}>
      <Text style={[styles.label, { color: selected ? theme.tint : theme.text }]}>{label}</Text>
      {selected && <Ionicons name="checkmark-circle" size={20} color={theme.tint} />}
    </ActionPressable>
  );
}

/**
 * `list` may shrink but not grow: a few rows end where the last one ends, and many scroll inside
 * the sheet while the header and the search field stay in view. `header` sets its padding to zero
 * because `sheet` already has 16 on all sides.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingHorizontal: 12,
    backgroundColor: 'rgba(0,7,18,0.62)',
  },
  sheet: { width: '100%', maxWidth: 720, flexShrink: 1, gap: 12, padding: 16, borderWidth: 1, borderRadius: 28 },
  header: { paddingHorizontal: 0, paddingVertical: 0, borderBottomWidth: 0 },
  title: { fontSize: 19, lineHeight: 30 },
  list: { flexGrow: 0, flexShrink: 1 },
  rows: { gap: 8 },
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 15,
    paddingVertical: 10,
    borderWidth: 1,
    borderRadius: 15,
  },
  label: { ...font.medium, flex: 1, fontSize: 14, lineHeight: 22 },
});
