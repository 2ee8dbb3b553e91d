/*
 * Lets an operator choose between the default markup and one of its own, once the platform's rule
 * has been read. That rule decides what appears: a loading text or retry button without it, a
 * read-only notice when it is locked, and otherwise the form. The selection itself belongs to the
 * parent, and each change goes out through the callback and returns as the value. Typed text is
 * normalized before it is handed on, and checked only to decide whether a hint is shown.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { DEFAULT_CURRENCY } from '@/core/market';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { MarkupGovernanceNotice } from './MarkupGovernanceNotice';
import { type MarkupSelection, normalizeMarkupText, validMerchantMarkupSelection } from './markup';
import { markupCopy, markupHints } from './markup.copy';
import { useMarkupGovernance } from './markup.queries';

type MerchantMarkupChoiceProps = {
  /** Undefined until the user has chosen. */
  value: MarkupSelection | undefined;
  /**
   * Also called without a press, when a locked rule makes the component select the default.
   */
  onChange: (selection: MarkupSelection) => void;
  /**
   * Blocks the chips and the field. The default of a locked rule is selected regardless.
   */
  disabled?: boolean;
  /** Currency of a fixed markup. */
  currency?: string;
};

/**
 * The form for a store's product markup. Where the platform has set the markup, it shows that rule instead and selects
 * the default.
 */
export function MerchantMarkupChoice(props: MerchantMarkupChoiceProps) {
  const { value, onChange } = props;
  const { language } = useI18n();
  const governance = useMarkupGovernance();
  // False while the rule is still unknown, so a selection made earlier is not replaced during
  // loading or after a failed read.
  const isLocked = governance.data?.mode === 'PLATFORM_LOCKED';

  // Calls the latest callback without being a dependency of the effect. A parent that passes a new
  // function on each render therefore does not start the effect again.
  const takeDefault = useEffectEvent(() => onChange(ownDefault));
  // True for a custom markup and also for no choice yet. It turns false as soon as the parent has
  // stored the default, which keeps the effect from repeating.
  const isToBeDefault = isLocked && value?.mode !== 'DEFAULT';
  useEffect(() => {
    if (isToBeDefault) takeDefault();
  }, [isToBeDefault]);

  // Must come first, since the notice needs the rule and the form may only appear when it is known
  // not to be locked.
  if (!governance.data) return <NoPolicy failed={hasFailed(governance)} onRetry={() => governance.refetch()} />;
  if (isLocked) return <MarkupGovernanceNotice value={governance.data} language={language} />;
  return <OwnMarkup {...props} />;
}

/**
 * Stands in for the form while there is no rule: a muted text during loading, and after a failure
 * a button that reads the rule again.
 */
function NoPolicy({ failed, onRetry }: { failed: boolean; onRetry: () => unknown }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { loading, failed: retry } = markupCopy[language];
  if (!failed) return <CodText muted>{loading}</CodText>;
  return (
    <ActionPressable label={retry} onPress={onRetry} style={styles.retry} blockedStyle={styles.blocked}>
      <Text style={[styles.label, { color: theme.tint }]}>{retry}</Text>
    </ActionPressable>
  );
}

const ownDefault: MarkupSelection = { mode: 'DEFAULT' };
/**
 * Starting point of a custom markup. Its empty value does not pass validation, so the selection is
 * incomplete until something is typed.
 */
const emptyRule: MarkupSelection = { mode: 'CUSTOM', rule: { type: 'PERCENTAGE', value: '' } };

function OwnMarkup({ value, onChange, disabled = false, currency = DEFAULT_CURRENCY }: MerchantMarkupChoiceProps) {
  const { language } = useI18n();
  const copy = markupCopy[language];
  // Undefined both before a choice and for the default, which hides the type and value fields.
  const rule = value?.mode === 'CUSTOM' ? value.rule : undefined;
  // Merges a change into the current rule and reports a whole new selection. Typing 12 under a
  // percentage keeps the type and replaces just the value.
  const changeRule = (change: Partial<typeof rule>) =>
    rule && onChange({ mode: 'CUSTOM', rule: { ...rule, ...change } });

  // An empty field is not valid either, but gets no hint, so that a newly chosen type does not
  // open with an error. "150.5" is unreadable as a percentage and fine as an amount.
  const isUnreadable = rule && rule.value.trim() !== '' && !validMerchantMarkupSelection(value);

  // A press on the chip already chosen is ignored. Otherwise, pressing the custom one again would
  // replace the typed value with the empty rule.
  return (
    <CodCard compact title={copy.title}>
      <ChoiceChips
        label={copy.title}
        choices={(['DEFAULT', 'CUSTOM'] as const).map((key) => ({ key, label: copy[key] }))}
        chosen={value?.mode}
        disabled={disabled}
        onChoose={(mode) => mode !== value?.mode && onChange(mode === 'DEFAULT' ? ownDefault : emptyRule)}
      />
      {rule && (
        <>
          <ChoiceChips
            label={copy.CUSTOM}
            choices={(['PERCENTAGE', 'FIXED'] as const).map((key) => ({ key, label: copy[key] }))}
            chosen={rule.type}
            disabled={disabled}
            // A percentage must not be sent as an amount, so a new value has to be typed.
            onChoose={(type) => type !== rule.type && changeRule({ type, value: '' })}
          />
          <CodField
            label={`${copy.value} (${rule.type === 'PERCENTAGE' ? '%' : currencyLabel(currency, language)})`}
            spokenLabel={copy.valueLabel}
            value={rule.value}
            onChange={(text) => changeRule({ value: normalizeMarkupText(text) })}
            disabled={disabled}
            numeric
            error={isUnreadable ? markupHints[language][rule.type] : undefined}
          />
        </>
      )}
      <CodText muted>{copy.note}</CodText>
    </CodCard>
  );
}

const styles = StyleSheet.create({
  retry: { justifyContent: 'center' },
  blocked: { opacity: 0.5 },
  label: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
