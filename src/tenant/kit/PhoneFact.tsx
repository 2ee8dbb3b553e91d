import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { openPhone } from '@/ui/openPhone';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Fact } from './Fact';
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
  const { fontScale } = useWindowDimensions();
  if (!phone) return <Fact wide={name !== undefined} label={label} value={name ?? missing} note={name && missing} />;
  return (
    <ActionPressable
      label={`${copy[language].call}: ${label}, ${name ?? inOwnDirection(phone)}`}
      onPress={() => openPhone('tel', phone)}
      style={[
        tenantPresentation.inset,
        styles.fact,
        { flexBasis: 200 * fontScale, backgroundColor: theme.surfaceSecondary },
      ]}
    >
      <View style={styles.texts}>
        <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
        {name && <Text style={[styles.value, { color: theme.text }]}>{name}</Text>}
        <Text style={[styles.value, { color: info }]}>{inOwnDirection(phone)}</Text>
      </View>
      <Ionicons name="call-outline" size={20} color={info} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  // As the facts around it.
  fact: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 14,
  },
  texts: { flex: 1 },
  label: { ...font.regular, fontSize: 12, lineHeight: 20 },
  value: { ...font.semibold, fontSize: 13, lineHeight: 22 },
});
