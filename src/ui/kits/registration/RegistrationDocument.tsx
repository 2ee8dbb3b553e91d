/*
 * Draws one pressable row for a document, with an icon tile, its name, its state and a chevron.
 * The row stores nothing: a press runs the caller's onPress, and the result shows once uploaded
 * comes back as true. The spinner follows the busy value that ActionPressable hands to its
 * children, not the loading prop directly.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { useI18n } from '../../language/I18nProvider';
import { localeChevron } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { ActionPressable } from '../../widgets/ActionPressable';
import { registrationCopy } from './registrationCopy';

type RegistrationDocumentProps = {
  label: string;
  /**
   * Changes the colours, icon and texts but does not lock the row, so that a document can be
   * replaced by another press.
   */
  uploaded: boolean;
  loading: boolean;
  disabled: boolean;
  /** Lets the user choose the document, and uploads it. */
  onPress: () => unknown;
};

export function RegistrationDocument({ label, uploaded, loading, disabled, onPress }: RegistrationDocumentProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = registrationCopy(language);
  // The two digits added to the tint are its opacity in hex: 70 is 112 of 255, about 44%, and 10
  // is 16 of 255, about 6%. This needs a tint of the form #RRGGBB; a colour name or rgb() would
  // become invalid.
  const look = uploaded
    ? { borderColor: `${theme.tint}70`, backgroundColor: `${theme.tint}10` }
    : { borderColor: theme.border, backgroundColor: theme.surfaceSecondary };

  // The spoken label starts with what a press does, replace or upload. The visible line differs
  // once a document is there, as it then tells the state instead.
  return (
    <ActionPressable
      label={`${uploaded ? text.replace : text.upload}: ${label}`}
      onPress={onPress}
      busy={loading}
      disabled={disabled}
      style={[styles.row, look]}
    >
      {({ busy }) => (
        <>
          <View style={[styles.tile, { backgroundColor: `${theme.tint}16` }]}>
            {busy ? (
              <ActivityIndicator size="small" color={theme.tint} />
            ) : (
              <Ionicons
                name={uploaded ? 'checkmark-circle-outline' : 'cloud-upload-outline'}
                size={22}
                color={theme.tint}
              />
            )}
          </View>
          <View style={styles.texts}>
            <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
            <Text style={[styles.state, { color: uploaded ? theme.tint : theme.textSecondary }]}>
              {uploaded ? text.uploaded : text.upload}
            </Text>
          </View>
          <Ionicons name={localeChevron(language)} size={18} color={theme.textTertiary} />
        </>
      )}
    </ActionPressable>
  );
}

/**
 * The minimum height is the tile of 46 plus 24 of padding and 2 of border, which makes 72. Two
 * single lines of text need 21 + 18 = 39 and fit beside the tile; a label of two lines needs 60,
 * and the row grows to 86. The tile has a fixed size, so swapping icon and spinner moves nothing.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 18,
  },
  tile: { width: 46, height: 46, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  state: { ...font.regular, fontSize: 11, lineHeight: 18 },
});
