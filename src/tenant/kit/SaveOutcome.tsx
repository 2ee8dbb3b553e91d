import { StyleSheet, Text } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { useShieldedLayer } from '@/ui/widgets/PressShield';
import { TenantCard } from './TenantCard';

export type SaveOutcomeProps = {
  text: string;
  isSaved: boolean;
  /** Reads again what somebody else has changed meanwhile. */
  onRetry?: () => unknown;
};

/** What became of a save, for the place beside its button. */
export function SaveOutcome({ text, isSaved, onRetry }: SaveOutcomeProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  // It moves the buttons around it, and has one of its own: the second tap on "Save" must not press that.
  useShieldedLayer(true);
  if (onRetry) return <FailureNotice title={text} retry={t('common.retry')} onRetry={onRetry} />;
  const color = isSaved ? baseColors.success : theme.textSecondary;
  return (
    <TenantCard>
      <Text accessibilityLiveRegion="polite" style={[styles.text, localeText(language), { color }]}>
        {text}
      </Text>
    </TenantCard>
  );
}

const styles = StyleSheet.create({ text: { ...font.medium, fontSize: 15, lineHeight: 25 } });
