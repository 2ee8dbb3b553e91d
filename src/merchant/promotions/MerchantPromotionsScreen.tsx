/*
 * Lists the store's promotions and carries out what the cards ask for. Switching and deleting go
 * through `carryOut`, which sends the command and reports its end. Creating and editing only set
 * the edited record, for which the editor opens above the list once the promotions are read. That
 * record comes from a draft store outside the screen, so an unfinished form is found again after
 * the screen was left.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { randomUuid } from '@/platform/randomId';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { EmptyState } from '@/ui/controls/EmptyState';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { ListPage } from '@/ui/page/ListPage';
import { useEditedRecord } from '../editorDrafts';
import { PromotionCard } from './PromotionCard';
import { PromotionEditor } from './PromotionEditor';
import { PromotionsHead } from './PromotionsHead';
import type { MerchantPromotion } from './promotion';
import { isPromotionSaved, promotionDraft } from './promotionDraft';
import { matchingPromotions, NO_FILTERS } from './promotionFilters';
import { contentsOf } from './promotionForm';
import { explainPromotionRefusal } from './promotionRefusal';
import { promotionsCopy } from './promotions.copy';
import { type PromotionCommand, useMerchantPromotions, usePromotionCommand } from './promotions.queries';

/** The store's promotions. With `promotionId`, as in the link of a notification, only that promotion is shown. */
export function MerchantPromotionsScreen() {
  const { language } = useI18n();
  const copy = promotionsCopy[language];
  const { promotionId } = useLocalSearchParams<{ promotionId?: string }>();

  const read = useMerchantPromotions();
  const { mutateAsync: send, isPending } = usePromotionCommand();
  const tellFailure = useFailureDialog();

  const [filters, setFilters] = useState(NO_FILTERS);

  const all = read.data?.promotions;
  const {
    edited,
    edit: setEdited,
    close,
  } = useEditedRecord(promotionDraft, all, isPromotionSaved(read.data?.catalog), contentsOf);
  // Undefined without a link or before the first read, but an empty list if the linked promotion
  // no longer exists. An empty list still counts as linked, so the page then says that the
  // promotion is gone, and the filters are not applied.
  const linked = promotionId ? all?.filter(({ id }) => id === promotionId) : undefined;
  const rows = linked ?? (all && matchingPromotions(all, filters));
  // Each opening gets its own id, which is the editor's key, so the fields of an earlier form are
  // not carried over. Without a promotion the form is for a new one.
  const edit = (promotion?: MerchantPromotion) => setEdited({ form: randomUuid(), record: promotion });

  // Creating is left out because the failure dialog names the promotion that the user saw, and a
  // new one has none.
  async function carryOut(command: Exclude<PromotionCommand, { kind: 'create' }>, title: string, done: string) {
    try {
      await send(command);
      premiumToast(done);
    } catch (error) {
      tellFailure(title, error, {
        detail: command.seen.name,
        explain: (refusal) => explainPromotionRefusal(refusal, language),
      });
    }
  }

  // Sends the wanted state, the opposite of what the user saw, and not a mere request to toggle.
  const switchOver = (seen: MerchantPromotion) =>
    carryOut(
      { kind: 'switch', seen, isActive: !seen.isActive },
      seen.isActive ? copy.disable : copy.enable,
      copy.switchDone,
    );

  // Nothing is sent until the user confirms. The name is shown in the dialog, so that the right
  // campaign is deleted.
  function askToDelete(seen: MerchantPromotion) {
    const remove = () => carryOut({ kind: 'delete', seen }, copy.deleteTitle, copy.deleteDone);
    premiumAlert(
      copy.deleteTitle,
      copy.deleteBody,
      [
        { text: copy.cancel, style: 'cancel' },
        { text: copy.delete, style: 'destructive', onPress: remove },
      ],
      { detail: seen.name },
    );
  }

  // Calls `edit` without an argument, so that nothing the button passes on is taken for a
  // promotion to edit.
  const create = { label: copy.create, icon: 'add', onPress: () => edit() } as const;
  // The order matters: a missing linked promotion comes first, then a store without any, and last
  // a search or filter that matches nothing.
  const empty = linked ? (
    <EmptyState icon="pricetags-outline" title={copy.gone} />
  ) : all?.length === 0 ? (
    <EmptyState icon="pricetags-outline" title={copy.none} body={copy.noneHint} action={create} />
  ) : (
    <EmptyState icon="pricetags-outline" title={copy.empty} />
  );

  // Without promotions the head stays empty, as the empty state already offers the button to
  // create one. While any command is pending, every card is blocked. The link's filter is removed
  // by clearing the route's parameter, which brings back the full list.
  return (
    <>
      <ListPage
        hasFields
        title={copy.title}
        subtitle={copy.subtitle}
        read={read}
        failure={{ title: copy.loadError }}
        empty={empty}
        head={
          linked ? (
            <Button
              kind="secondary"
              label={copy.showAll}
              onPress={() => router.setParams({ promotionId: undefined })}
            />
          ) : (
            all !== undefined &&
            all.length > 0 && (
              <>
                <Button {...create} />
                <PromotionsHead promotions={all} filters={filters} onFilter={setFilters} />
              </>
            )
          )
        }
        rows={rows}
        keyOf={({ id }) => id}
        renderRow={(promotion) => (
          <PromotionCard
            promotion={promotion}
            isBlocked={isPending}
            place={filters.status === 'ALL' ? undefined : `${promotion.id} ${rows?.indexOf(promotion)}`}
            onEdit={edit}
            onSwitch={switchOver}
            onDelete={askToDelete}
          />
        )}
      />
      {edited && read.data && (
        <PromotionEditor key={edited.form} edited={edited} promotions={read.data} onClose={close} />
      )}
    </>
  );
}
