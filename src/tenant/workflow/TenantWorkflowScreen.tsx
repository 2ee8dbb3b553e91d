/*
 * Lists the status changes of orders as cards, each with a switch. A moved switch calls ask, which
 * sends switching on at once but puts a dialog before switching off. While the request runs,
 * pendingSwitch is laid over the list that was read, so the card shows the wanted state early.
 * When it ends, the overlay goes and the list from useTenantWorkflow shows again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Card } from '@/ui/controls/Card';
import { OnOffSwitch } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { type PremiumDialogButton, premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeList } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { useSinglePress } from '@/ui/widgets/useSinglePress';
import { TenantReadView } from '../kit/TenantReadView';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { applySwitch, isDispatchStep, type TenantWorkflowTransition, type WorkflowSwitch } from './workflow';
import { localizeWorkflowRoleLabel, workflowCopy } from './workflow.copy';
import { useTenantWorkflow, useUpdateTenantWorkflow } from './workflow.queries';

/** The status changes that an order can go through. The operator can switch off its own. */
export function TenantWorkflowScreen() {
  const { language } = useI18n();
  const workflow = useTenantWorkflow();
  const { mutateAsync } = useUpdateTenantWorkflow();
  const tellFailure = useFailureDialog();
  // Undefined while nothing is being sent. While it is set, every card is locked and not just the
  // changed one, since this holds a single switch and a second would replace the first.
  const [pendingSwitch, setPendingSwitch] = useState<WorkflowSwitch>();
  const { menu } = tenantMobileCopy(language);

  const { onPress: change } = useSinglePress(async (step: WorkflowSwitch) => {
    setPendingSwitch(step);
    try {
      await mutateAsync(step);
    } catch (error) {
      tellFailure(menu.workflow, error);
    }
    // Reached after success and after failure, since the catch does not throw again. After a
    // failure the step falls back to the state in the list; without this line all cards would stay
    // locked.
    setPendingSwitch(undefined);
  });

  /** Asks before a step is switched off, because that may stop the work of the whole team. */
  function ask(transition: TenantWorkflowTransition, isActive: boolean): unknown {
    const step = { id: transition.id, isActive };
    if (isActive) return change(step);
    const copy = workflowCopy[language];
    // Only the operator's own step from READY to ASSIGNED gets the stronger warning. Any other,
    // such as a system step with the same two codes, would get stopsStep.
    const consequence = isDispatchStep(transition) ? copy.stopsDispatch : copy.stopsStep;
    const buttons: PremiumDialogButton[] = [
      { text: tenantMobileCopy(language).common.cancel, style: 'cancel' },
      { text: copy.switchOff, style: 'destructive', onPress: () => change(step) },
    ];
    // Cancel has no onPress, so it sends nothing and the switch stays on. The detail names the
    // step, which the question itself does not.
    return premiumAlert(copy.switchOffTitle, consequence, buttons, {
      variant: 'warning',
      detail: titleOf(transition, language),
    });
  }

  return (
    <Page title={menu.workflow} onRefresh={workflow.refetch}>
      <TenantReadView read={workflow} icon="shuffle-outline">
        {(transitions) =>
          (pendingSwitch ? applySwitch(transitions, pendingSwitch) : transitions).map((transition) => (
            <TransitionCard
              key={transition.id}
              transition={transition}
              isLocked={transition.isSystem || pendingSwitch !== undefined}
              onSwitch={(isActive) => ask(transition, isActive)}
            />
          ))
        }
      </TenantReadView>
    </Page>
  );
}

/**
 * The status that is left comes first in both languages and only the arrow differs: READY and
 * ASSIGNED give "Ready → Assigned" in English.
 */
function titleOf({ fromStatusCode, toStatusCode }: TenantWorkflowTransition, language: Language): string {
  const [from, to] = [fromStatusCode, toStatusCode].map((code) => localizeTenantStatusLabel(code, language));
  return `${from} ${workflowCopy[language].arrow} ${to}`;
}

type TransitionCardProps = {
  transition: TenantWorkflowTransition;
  isLocked: boolean;
  onSwitch: (isActive: boolean) => unknown;
};

/**
 * Keeps no state of its own: the switch shows transition.isActive, so its value changes only when
 * the screen passes a new one. Its label is the title, which two steps can share.
 */
function TransitionCard({ transition, isLocked, onSwitch }: TransitionCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { notAvailable } = tenantMobileCopy(language).common;
  const copy = workflowCopy[language];
  const { description, allowedRoles, isSystem, isActive } = transition;
  const title = titleOf(transition, language);
  // allowedRoles is also an empty list when the server sends something other than a list of
  // strings. If the joined text is empty, the card shows notAvailable.
  const roles = localeList(
    allowedRoles.map((role) => localizeWorkflowRoleLabel(role, language)),
    language,
  );

  return (
    <Card small style={styles.card}>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
          {isSystem && <Badge label={copy.system} variant="info" />}
        </View>
        <Text style={[styles.body, { color: theme.textSecondary }]}>{description ?? notAvailable}</Text>
        <Text style={[styles.body, { color: theme.textSecondary }]}>{roles || notAvailable}</Text>
      </View>
      <OnOffSwitch label={title} value={isActive} disabled={isLocked} onChange={onSwitch} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1, gap: 2 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 25 },
  body: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
