/*
 * Shows one of the store's drivers in a sheet, with contact details, figures and recent activity
 * above the buttons to invite or revoke. The parent owns all state: the driver it passes opens the
 * sheet, and the buttons hand that driver back through callbacks. Progress and result return as
 * `busy` and `outcome`. The small components at the end format single lines of the sheet.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import type { SettlementMode, StoreDriver } from '@/network/ownDrivers/storeDriver';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { isolated } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ownDriverCardCopy, ownTeamCopy } from './ownDrivers.copy';
import { DriverFigures, DriverIdentity, settlementTitle } from './StoreDriverCard';
import { StoreDriverProfile } from './StoreDriverProfile';

type DriverSheetProps = {
  /** Undefined while the sheet is closed. */
  driver: StoreDriver | undefined;
  /**
   * Sets the settlement title and is handed on to the driver's figures, so that the two agree.
   */
  mode: SettlementMode;
  /**
   * Covers both commands: while it is true, the invite button shows its sending text and revoking
   * is disabled.
   */
  busy: boolean;
  /** Message about the last command. */
  outcome: ReactNode;
  onClose: () => void;
  /**
   * The sheet ignores what the two command callbacks return, so a promise is not awaited here and
   * its failure has to reach the user through `outcome`.
   */
  onInvite: (driver: StoreDriver) => unknown;
  onRevoke: (driver: StoreDriver) => unknown;
};

/**
 * Without a driver the sheet stays mounted but hidden, and its body and footer are left out, so
 * nothing in them reads a missing driver.
 */
export function DriverSheet({ driver, mode, busy, outcome, onClose, onInvite, onRevoke }: DriverSheetProps) {
  const { language } = useI18n();
  const copy = ownDriverCopy[language];
  // Decides which buttons appear. ACTIVE and ONBOARDING offer only revoking, REVOKED offers only
  // inviting, and another status offers both. The profile needs a linked driver who also has a
  // `driverUserId`, yet it is looked up by the membership's `id`.
  const isLinked = driver && ['ACTIVE', 'ONBOARDING'].includes(driver.status);
  return (
    <Sheet
      visible={driver !== undefined}
      title={ownDriverCardCopy[language].profile}
      busy={busy}
      onClose={onClose}
      footer={
        driver && (
          <View style={styles.actions}>
            {outcome}
            {!isLinked && (
              <Button
                label={busy ? ownTeamCopy[language].sending : copy.invite}
                busy={busy}
                onPress={() => onInvite(driver)}
              />
            )}
            {driver.status !== 'REVOKED' && (
              <Button kind="secondary" label={copy.revoke} disabled={busy} onPress={() => onRevoke(driver)} />
            )}
          </View>
        )
      }
    >
      {driver && (
        <>
          <DriverIdentity driver={driver} />
          <Contact label={copy.phone} value={driver.phone} />
          <Contact label={copy.email} value={driver.email} />
          <Note strong>{settlementTitle(mode, language)}</Note>
          <DriverFigures driver={driver} mode={mode} />
          {isLinked && driver.driverUserId && <StoreDriverProfile membershipId={driver.id} />}
          <Activity driver={driver} />
        </>
      )}
    </Sheet>
  );
}

/**
 * The value is isolated as left-to-right text, so that a phone number or email address keeps its
 * order of characters within a right-to-left language. It can be selected for copying.
 */
function Contact({ label, value }: { label: string; value: string }) {
  const { theme } = useTheme();
  return (
    <View>
      <Note>{label}</Note>
      <Text selectable style={[styles.contact, { color: theme.text }]}>
        {isolated(value, 'ltr')}
      </Text>
    </View>
  );
}

function Activity({ driver: { statistics, acceptedAt } }: { driver: StoreDriver }) {
  const { language } = useI18n();
  const copy = ownDriverCardCopy[language];
  const last = formatDate(statistics?.lastDeliveredAt, 'date', language);
  const since = formatDate(acceptedAt, 'date', language);
  // Tells two empty cases apart: statistics without a delivery date, and no statistics at all. It
  // is used only when there is no last delivery to show.
  const none = statistics ? copy.noDelivery : copy.noActivity;
  return (
    <View>
      <Note>{last ? copy.lastDelivery + last : none}</Note>
      {since && <Note>{copy.connectedSince + since}</Note>}
    </View>
  );
}

function Note({ strong, children }: { strong?: boolean; children: string }) {
  const { theme } = useTheme();
  // Both looks share a line height of 22, so switching to the strong one changes weight and colour
  // but not the spacing of lines.
  const look = strong ? [styles.strong, { color: theme.tint }] : [styles.note, { color: theme.textSecondary }];
  return <Text style={look}>{children}</Text>;
}

const styles = StyleSheet.create({
  actions: { gap: 10 },
  contact: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  note: { ...font.regular, fontSize: 13, lineHeight: 22 },
  strong: { ...font.semibold, fontSize: 13, lineHeight: 22 },
});
