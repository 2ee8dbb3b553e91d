import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { offersScreenCopy } from './offersScreen.copy';

type OffersPagerProps = { page: number; pageCount: number; onTurn: (page: number) => void };

export function OffersPager({ page, pageCount, onTurn }: OffersPagerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = offersScreenCopy(language);
  return (
    <View style={[styles.bar, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <PageButton label={copy.previous} disabled={page === 1} onPress={() => onTurn(page - 1)} />
      <Text accessibilityLiveRegion="polite" style={[styles.page, { color: theme.textSecondary }]}>
        {copy.page(page, pageCount)}
      </Text>
      <PageButton label={copy.next} disabled={page === pageCount} onPress={() => onTurn(page + 1)} />
    </View>
  );
}

function PageButton({ label, disabled, onPress }: { label: string; disabled: boolean; onPress: () => void }) {
  const { theme } = useTheme();
  return (
    <ActionPressable
      label={label}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, { backgroundColor: theme.surfaceSecondary }]}
      blockedStyle={styles.blocked}
    >
      <Text style={[styles.caption, { color: theme.text }]}>{label}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.sm,
    marginTop: spacing.lg,
    padding: spacing.sm,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  page: { ...font.medium, flexShrink: 1, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  button: {
    minWidth: 92,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.lg,
    borderRadius: borderRadius.md,
  },
  blocked: { opacity: 0.4 },
  caption: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
