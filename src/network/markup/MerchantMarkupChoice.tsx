import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_CURRENCY } from '@/core/market';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { MarkupGovernanceNotice } from './MarkupGovernanceNotice';
import { type MarkupSelection, typedMarkup, validMerchantMarkupSelection } from './markup';
import { markupCopy, markupHints } from './markup.copy';
import { useMarkupGovernance } from './markup.queries';

type MerchantMarkupChoiceProps = {
  /** Nothing until the person has chosen. */
  value: MarkupSelection | undefined;
  onChange: (selection: MarkupSelection) => void;
  disabled?: boolean;
};

/** What an operator adds to the prices of one store, as far as the platform leaves that to it. */
export function MerchantMarkupChoice(props: MerchantMarkupChoiceProps) {
  const { value, onChange } = props;
  const { language } = useI18n();
  const governance = useMarkupGovernance();
  const isLocked = governance.data?.mode === 'PLATFORM_LOCKED';

  const takeDefault = useEffectEvent(() => onChange(ownDefault));
  const isToBeDefault = isLocked && value?.mode !== 'DEFAULT';
  useEffect(() => {
    if (isToBeDefault) takeDefault();
  }, [isToBeDefault]);

  if (!governance.data) return <NoPolicy failed={hasFailed(governance)} onRetry={() => governance.refetch()} />;
  if (isLocked) return <MarkupGovernanceNotice value={governance.data} language={language} />;
  return <OwnMarkup {...props} />;
}

function NoPolicy({ failed, onRetry }: { failed: boolean; onRetry: () => unknown }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { loading, failed: retry } = markupCopy[language];
  if (!failed) return <CodText muted>{loading}</CodText>;
  return (
    <ActionPressable label={retry} onPress={onRetry} style={styles.retry} blockedStyle={styles.blocked}>
      <Text style={[styles.label, localeText(language), { color: theme.tint }]}>{retry}</Text>
    </ActionPressable>
  );
}

const ownDefault: MarkupSelection = { mode: 'DEFAULT' };
const emptyRule: MarkupSelection = { mode: 'CUSTOM', rule: { type: 'PERCENTAGE', value: '' } };

function OwnMarkup({ value, onChange, disabled = false }: MerchantMarkupChoiceProps) {
  const { language } = useI18n();
  const copy = markupCopy[language];
  const rule = value?.mode === 'CUSTOM' ? value.rule : undefined;
  const changeRule = (change: Partial<typeof rule>) =>
    rule && onChange({ mode: 'CUSTOM', rule: { ...rule, ...change } });

  return (
    <CodCard compact title={copy.title}>
      <View role="radiogroup" aria-label={copy.title} style={buttonRow}>
        <Chip
          label={copy.DEFAULT}
          chosen={value?.mode === 'DEFAULT'}
          disabled={disabled}
          onPress={() => onChange(ownDefault)}
        />
        <Chip label={copy.CUSTOM} chosen={rule !== undefined} disabled={disabled} onPress={() => onChange(emptyRule)} />
      </View>
      {rule && (
        <>
          <View role="radiogroup" aria-label={copy.CUSTOM} style={buttonRow}>
            {(['PERCENTAGE', 'FIXED'] as const).map((type) => (
              <Chip
                key={type}
                label={copy[type]}
                chosen={rule.type === type}
                disabled={disabled}
                onPress={() => changeRule({ type })}
              />
            ))}
          </View>
          <CodField
            label={`${copy.value} (${rule.type === 'PERCENTAGE' ? '%' : DEFAULT_CURRENCY})`}
            spokenLabel={copy.valueLabel}
            value={rule.value}
            onChange={(text) => changeRule({ value: typedMarkup(text) })}
            disabled={disabled}
            numeric
          />
          {rule.value.trim() !== '' && !validMerchantMarkupSelection(value) && (
            <CodText error>{markupHints[language][rule.type]}</CodText>
          )}
        </>
      )}
      <CodText muted>{copy.note}</CodText>
    </CodCard>
  );
}

type ChipProps = { label: string; chosen: boolean; disabled: boolean; onPress: () => unknown };

function Chip({ label, chosen, disabled, onPress }: ChipProps) {
  const { palette } = useCodUI();
  const look = chosen
    ? { backgroundColor: palette.blue, borderColor: palette.blue }
    : { backgroundColor: palette.card, borderColor: palette.border };
  return (
    <ActionPressable
      role="radio"
      label={label}
      checked={chosen}
      disabled={disabled}
      onPress={onPress}
      style={[styles.chip, inButtonRow(2), look]}
      blockedStyle={styles.blocked}
    >
      <Text style={[styles.label, styles.chipLabel, { color: chosen ? '#FFFFFF' : palette.text }]}>{label}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  retry: { justifyContent: 'center' },
  blocked: { opacity: 0.5 },
  chip: { justifyContent: 'center', paddingHorizontal: 14, paddingVertical: 8, borderWidth: 1, borderRadius: 16 },
  label: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  chipLabel: { textAlign: 'center' },
});
