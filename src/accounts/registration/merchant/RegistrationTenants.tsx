/*
 * Lists the operators that serve the chosen city as checkboxes, and marks the one that will review
 * the store. The component keeps no selection: `value` comes from `tenantsChosen`, a press sends
 * the list made by `toggledTenant` to the parent, and the ticks follow from the next `value`.
 * Order carries meaning, since the first id is the reviewer. `ReadView` is given the texts for a
 * failed read and for a city without operators.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { useServingTenants } from '../lists.queries';
import { toggledTenant } from './merchantForm';

/**
 * The hint explains what the order of pressing does, so it has to agree with `toggledTenant` and
 * with the mark on `value[0]`.
 */
const copy = copyByLanguage({
  title: { ar: 'المستأجرون في منطقتك', en: 'Tenants serving your area' },
  hint: {
    ar: 'أول اختيار يراجع إنشاء متجرك. يمكنك اختيار مستأجرين إضافيين؛ تصلهم طلبات ارتباط مستقلة بعد قبول إنشاء المتجر. الكتالوج مشترك والهامش والتسوية مستقلان.',
    en: 'Your first selection reviews store creation. Additional selections receive separate relationship requests after approval. The catalog is shared; markup and settlements remain separate.',
  },
  none: { ar: 'لا يوجد مستأجر متاح لهذه المنطقة حاليًا.', en: 'No tenant currently serves this area.' },
  reviewer: { ar: 'مراجع إنشاء المتجر', en: 'Store creation reviewer' },
});

type ServingTenantsProps = {
  /**
   * The read as a whole, which `ReadView` needs; the list itself reaches the code below only as
   * `list`.
   */
  tenants: ReturnType<typeof useServingTenants>;
  /** In the order in which they were chosen. */
  value: readonly string[];
  /**
   * Gets the complete new selection. As `value` holds only operators that serve the city, the
   * first press also clears ids from the form that no longer do.
   */
  onChange: (ids: string[]) => void;
};

/** The operators in the store's area, of which it chooses one or more. */
export function RegistrationTenants({ tenants, value, onChange }: ServingTenantsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copy[language];
  const { optionsUnavailable } = registrationCopy(language);
  // An array, so that the reviewer's line can spread it and add the tint after it; of two colours
  // the later one wins.
  const small = [styles.small, { color: theme.textSecondary }];
  return (
    <View style={[styles.card, { borderColor: theme.border, backgroundColor: theme.surfaceSecondary }]}>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {text.title}
      </Text>
      <Text style={small}>{text.hint}</Text>
      <ReadView read={tenants} failure={{ title: optionsUnavailable }} empty={<Text style={small}>{text.none}</Text>}>
        {(list) =>
          list.map(({ id, name }) => {
            // With a single operator the tick cannot be taken away: pressing it sends an empty
            // list, and `tenantsChosen` answers with that operator again. With two, [a, b] and a
            // press on a leave [b], and the reviewer's mark moves to b.
            const isChosen = value.includes(id);
            return (
              <ActionPressable
                key={id}
                role="checkbox"
                label={name}
                checked={isChosen}
                onPress={() => onChange(toggledTenant(value, id))}
                style={[styles.row, { borderColor: isChosen ? theme.tint : theme.border }]}
              >
                <Ionicons
                  name={isChosen ? 'checkmark-circle' : 'ellipse-outline'}
                  size={21}
                  color={isChosen ? theme.tint : theme.textTertiary}
                />
                <View style={styles.texts}>
                  <Text style={[styles.name, { color: theme.text }]}>{name}</Text>
                  {id === value[0] && <Text style={[...small, { color: theme.tint }]}>{text.reviewer}</Text>}
                </View>
              </ActionPressable>
            );
          })
        }
      </ReadView>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderWidth: 1, borderRadius: 18 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: 14,
  },
  texts: { flex: 1 },
  name: { ...font.medium, fontSize: 14, lineHeight: 23 },
});
