/*
 * Draws one portal as a radio option: a tinted icon, its title and description, and a mark at the
 * end. The parent owns the selection and passes it in, and a press only calls onSelect. The
 * portal's own colour marks the chosen card on its border and check mark.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { type Portal, portalText } from './portals';

export function PortalCard(props: { portal: Portal; selected: boolean; onSelect: () => void }) {
  const { portal, selected, onSelect } = props;
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const { title, description } = portalText(portal.key, language, t);
  // Both looks share the border width from the style sheet, so choosing a card recolours it
  // without moving its neighbours.
  const look = selected
    ? { backgroundColor: theme.surfaceSecondary, borderColor: portal.color }
    : { backgroundColor: theme.card, borderColor: theme.cardBorder };

  // The tile's ground is the portal's colour with two hex digits of opacity added: #8B5CF6 becomes
  // #8B5CF615, about 8% opaque. This needs colours written as # and six digits.
  return (
    <ActionPressable role="radio" label={title} checked={selected} onPress={onSelect} style={[styles.card, look]}>
      <View style={[styles.tile, { backgroundColor: `${portal.color}15` }]}>
        <Ionicons name={portal.icon} size={24} color={portal.color} />
      </View>
      <View style={styles.texts}>
        <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
        <Text style={[styles.description, { color: theme.textSecondary }]}>{description}</Text>
      </View>
      <Ionicons
        name={selected ? 'checkmark-circle' : 'ellipse-outline'}
        size={24}
        color={selected ? portal.color : theme.border}
      />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: {
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderWidth: 1.5,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
  },
  tile: { width: 46, height: 46, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
  title: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  description: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
