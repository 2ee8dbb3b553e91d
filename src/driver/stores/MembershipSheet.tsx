/*
 * Shows the details of one membership in a sheet, with buttons to accept or decline while it can
 * still be answered. It keeps no state: the parent opens it by passing a membership, receives the
 * answer through the callbacks and reports progress through `busy`.
 */
import { View } from 'react-native';
import { membershipStatusLabel } from '@/network/memberships/membershipStatus';
import { Sheet } from '@/ui/controls/Sheet';
import { FeatureText, SettlementNote } from '@/ui/kits/feature/FeatureParts';
import { RegistrationButton } from '@/ui/kits/registration/RegistrationButton';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { finalButtonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { canRespondToStoreInvitation, type DriverStoreMembership } from './memberships';
import { storesCopy } from './stores.copy';

type MembershipSheetProps = {
  /** Undefined while the sheet is closed. */
  membership: DriverStoreMembership | undefined;
  /** An answer is being sent. */
  busy: boolean;
  onClose: () => void;
  /**
   * The result is ignored, so a promise may be returned. Progress comes back through `busy`.
   */
  onAccept: (invitation: DriverStoreMembership) => unknown;
  onDecline: (invitation: DriverStoreMembership) => unknown;
};

export function MembershipSheet({ membership, busy, onClose, onAccept, onDecline }: MembershipSheetProps) {
  const { language } = useI18n();
  const copy = storesCopy[language];
  // Needs status INVITED and an expiry date after the server's time. A missing or unreadable date
  // parses to NaN, which is not greater than any time, so such an invitation has no buttons. While
  // one answer is being sent, the other button is disabled.
  const answers = membership && canRespondToStoreInvitation(membership) && (
    <View style={finalButtonRow}>
      <View style={inButtonRow(2)}>
        <RegistrationButton
          label={busy ? copy.updating : copy.accept}
          loading={busy}
          agreesTo={membership.id}
          onPress={() => onAccept(membership)}
        />
      </View>
      <View style={inButtonRow(2)}>
        <RegistrationButton secondary label={copy.decline} disabled={busy} onPress={() => onDecline(membership)} />
      </View>
    </View>
  );
  // `answers` can be `false` as well as `undefined`. Both become `undefined`, so the sheet gets no
  // footer.
  return (
    <Sheet
      visible={membership !== undefined}
      title={copy.details}
      busy={busy}
      onClose={onClose}
      footer={answers || undefined}
    >
      {membership && <Details membership={membership} />}
    </Sheet>
  );
}

function Details({ membership }: { membership: DriverStoreMembership }) {
  const { language } = useI18n();
  const { merchantName, status, address, mode, acceptedAt, expiresAt } = membership;
  const copy = storesCopy[language];
  // A connection date takes precedence: once there is one, the expiry of the invitation is no
  // longer shown. With neither date, the line is left out.
  const connected = formatDate(acceptedAt, 'date', language);
  const expires = formatDate(expiresAt, 'date', language);
  return (
    <>
      <FeatureText strong>{merchantName}</FeatureText>
      <FeatureText>{membershipStatusLabel(status, language)}</FeatureText>
      {address && <FeatureText>{address}</FeatureText>}
      <SettlementNote mode={mode} />
      {connected ? (
        <FeatureText>{copy.connectedOn + connected}</FeatureText>
      ) : (
        expires && <FeatureText>{copy.expires + expires}</FeatureText>
      )}
    </>
  );
}
