/*
 * Draws the cards for links between stores and operators: the linked partner as each side sees it,
 * the operators that a store can ask, and a single request. The cards hold no state. Data, ticks
 * and the `busy` flag come from the parent, and each press goes back to it through a callback, so
 * the parent decides what a press does.
 */
import { StyleSheet, View } from 'react-native';
import { CodButton, CodCard, CodText } from '@/ui/kits/cod/CodParts';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { RelationshipOverview, TenantRelationship, TenantRelationshipRequest } from './relationships';
import { relationshipStatus, relationshipsCopy } from './relationships.copy';

type LinkCardProps = { link: TenantRelationship; busy: boolean; onPress: () => unknown };

/** A linked store, as its operator sees it. */
export function LinkedStoreCard({ link, busy, onPress }: LinkCardProps) {
  const { language } = useI18n();
  const copy = relationshipsCopy[language];
  // Every status other than "ACTIVE" gets the label for reactivating. The parent makes the same
  // test to pick the new status, and the two must agree, or the button would do something other
  // than it says.
  const isActive = link.status === 'ACTIVE';
  return (
    <CodCard compact title={link.merchant?.name}>
      <CodText>{relationshipStatus(link.status, language)}</CodText>
      <CodText muted>{copy.suspensionNote}</CodText>
      <CodButton secondary label={isActive ? copy.suspend : copy.reactivate} disabled={busy} onPress={onPress} />
    </CodCard>
  );
}

/** A linked operator, as the store sees it. */
export function LinkedTenantCard({ link, busy, onPress }: LinkCardProps) {
  const { language } = useI18n();
  // A link that is not active stays in the list with its status, but its workspace cannot be
  // opened.
  return (
    <CodCard compact title={link.tenant.name}>
      <CodText>{relationshipStatus(link.status, language)}</CodText>
      <CodButton
        secondary
        label={relationshipsCopy[language].openWorkspace}
        disabled={busy || link.status !== 'ACTIVE'}
        onPress={onPress}
      />
    </CodCard>
  );
}

type TenantOfferProps = {
  tenants: RelationshipOverview['eligibleTenants'];
  /**
   * Ids of the ticked operators. The request button looks only at the length of this list, so the
   * parent must leave out ids that are not among `tenants`; otherwise the button would be enabled
   * with no visible tick.
   */
  ticked: string[];
  busy: boolean;
  onTick: (tenantId: string) => unknown;
  onRequest: () => unknown;
};

/**
 * Without operators to ask, the card shows a note and no button. With some but no tick, the button
 * is there but disabled.
 */
export function TenantOffer({ tenants, ticked, busy, onTick, onRequest }: TenantOfferProps) {
  const { language } = useI18n();
  const copy = relationshipsCopy[language];
  return (
    <CodCard compact title={copy.offer}>
      {tenants.length === 0 && <CodText muted>{copy.noOffer}</CodText>}
      {tenants.map(({ id, name }) => {
        const isTicked = ticked.includes(id);
        // The mark is part of the visible text only. The accessible label stays the plain name,
        // and `checked` carries the state.
        const row = `${isTicked ? '✓' : '○'}  ${name}`;
        return (
          <ActionPressable
            key={id}
            role="checkbox"
            label={name}
            checked={isTicked}
            disabled={busy}
            onPress={() => onTick(id)}
            style={styles.choice}
          >
            <CodText>{row}</CodText>
          </ActionPressable>
        );
      })}
      {tenants.length > 0 && (
        <CodButton
          label={busy ? copy.sending : copy.request}
          disabled={busy || ticked.length === 0}
          onPress={onRequest}
        />
      )}
    </CodCard>
  );
}

type RequestCardProps = {
  request: TenantRelationshipRequest;
  /**
   * Undefined when no name is known; the card then falls back to a general title.
   */
  name: string | undefined;
  /** Opens the review of the request. Only operators have it. */
  onReview?: () => unknown;
};

/**
 * The review button needs both `onReview` and a pending request, so a decided one stays readable
 * without offering a second decision. The reason for a rejection and the note on a resubmission
 * appear only where the request has them.
 */
export function RequestCard({ request, name, onReview }: RequestCardProps) {
  const { language } = useI18n();
  const copy = relationshipsCopy[language];
  return (
    <CodCard compact title={name ?? copy.requestTitle}>
      <View>
        <CodText>{relationshipStatus(request.status, language)}</CodText>
        <CodText muted>{formatDate(request.createdAt, 'dateAndTime', language)}</CodText>
        {request.previousRequestId && <CodText muted>{copy.resubmission}</CodText>}
        {request.rejectionReason && <CodText>{localeValue(request.rejectionReason, language)}</CodText>}
      </View>
      {onReview && request.status === 'PENDING' && <CodButton label={copy.review} onPress={onReview} />}
    </CodCard>
  );
}

const styles = StyleSheet.create({ choice: { justifyContent: 'center' } });
