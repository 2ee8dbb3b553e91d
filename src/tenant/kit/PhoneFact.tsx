/*
 * Shows a contact's phone number as a tile that starts a call when pressed. Without a number it
 * falls back to a plain `Fact`, which cannot be pressed; with one it builds its own pressable tile
 * from the shapes of `factStyles` and `tenantPresentation`, so that both kinds look alike in one
 * row.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openPhone } from '@/ui/openPhone';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Fact, factStyles } from './Fact';
import { tenantPresentation } from './tenantPresentation';

const copy = copyByLanguage({ call: { ar: 'اتصال', en: 'Call' } });

type PhoneFactProps = {
  label: string;
  /** Whom the number reaches, if the label does not say so. */
  name?: string;
  phone: string | null | undefined;
  /** Takes the place of a missing number. */
  missing: string;
};

/** A phone number among `Facts`. A press calls it. */
export function PhoneFact({ label, name, phone, missing }: PhoneFactProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { info } = useStatusColors();
  // This and the hooks above must stay before the early return, because React needs the same hooks
  // in the same order when a number appears or goes.
  const { fontScale } = useWindowDimensions();
  // An empty number counts as missing too. With a name, the name is the value and the missing text
  // its note, on a whole line; without one, the missing text is itself the value.
  if (!phone) return <Fact wide={name !== undefined} label={label} value={name ?? missing} note={name && missing} />;
  return (
    <ActionPressable
      label={`${copy[language].call}: ${label}, ${name ?? inOwnDirection(phone)}`}
      onPress={() => openPhone('tel', phone)}
      style={[
        tenantPresentation.inset,
        factStyles.fact,
        styles.line,
        { flexBasis: 200 * fontScale, backgroundColor: theme.surfaceSecondary },
      ]}
    >
      <View style={styles.texts}>
        <Text style={[factStyles.note, { color: theme.textSecondary }]}>{label}</Text>
        {name && <Text style={[factStyles.value, { color: theme.text }]}>{name}</Text>}
        <Text style={[factStyles.value, { color: info }]}>{inOwnDirection(phone)}</Text>
      </View>
      <Ionicons name="call-outline" size={20} color={info} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
});
