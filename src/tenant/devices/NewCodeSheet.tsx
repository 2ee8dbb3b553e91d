/*
 * Lets the staff choose a store and an ownership type, requests an activation code and then shows
 * it in the same sheet. The state called code decides which of the two views appears: while it is
 * undefined the form and its footer are shown, and once it is set the store's name and the code
 * replace them. Opening the sheet again clears it and returns to the form, with the earlier
 * choices still selected.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { TenantReadView } from '../kit/TenantReadView';
import { useMerchantNames, type useTenantMerchants } from '../partners/partners.queries';
import { type Ownership, ownerships } from './devices';
import { devicesCopy } from './devices.copy';
import { useCreateActivationCode } from './devices.queries';

type NewCodeSheetProps = {
  visible: boolean;
  /**
   * The whole read is passed, not just its data, so that TenantReadView can deal with a list that
   * is not there yet or is empty.
   */
  merchants: ReturnType<typeof useTenantMerchants>;
  onClose: () => void;
};

/** Creates an activation code for a store's device. The chosen store is kept for the next code. */
export function NewCodeSheet({ visible, merchants, onClose }: NewCodeSheetProps) {
  const { language } = useI18n();
  const copy = devicesCopy[language];
  const nameOf = useMerchantNames();
  const { mutateAsync, isPending } = useCreateActivationCode();
  const { outcome, setOutcome, attempt } = useOutcome(copy.create);
  const [merchantId, setMerchantId] = useState<string>();
  const [ownershipType, setOwnershipType] = useState<Ownership>('COMPANY_OWNED');
  /** The last code, with the store for which it was requested. */
  const [code, setCode] = useState<{ merchantId: string; text: string }>();
  // Remembers the visibility of the previous render, so that opening can be told from staying
  // open.
  const [wasVisible, setWasVisible] = useState(visible);

  // Clears the last code when the sheet opens again. On closing, the form would appear for a moment behind the closing
  // sheet.
  if (visible !== wasVisible) {
    // State is set while rendering, so React renders again before it shows the old code. This line
    // must run on every change: without it the condition would stay true and the renders would
    // never end.
    setWasVisible(visible);
    if (visible) {
      setCode(undefined);
      setOutcome(undefined);
    }
  }

  const generate = () =>
    attempt(async () => {
      // The store is the one selected when the button was pressed. This closure keeps it while the
      // request runs, so choosing another store meanwhile cannot put the code under the wrong
      // name. If the request fails, setCode is not reached and the form stays.
      if (merchantId) setCode({ merchantId, text: await mutateAsync({ merchantId, ownershipType }) });
    }, copy.codeReady);

  // Cancelling is disabled while a request runs, and generating needs a store.
  const footer = (
    <View style={styles.footer}>
      <CommandOutcome outcome={outcome} isEdited={false} />
      <View style={buttonRow}>
        <Button kind="secondary" label={copy.cancel} disabled={isPending} onPress={onClose} style={inButtonRow(2)} />
        <Button label={copy.generate} disabled={!merchantId} onPress={generate} style={inButtonRow(2)} />
      </View>
    </View>
  );

  // Once there is a code the footer goes, so another one can be requested only after the sheet has
  // been closed and opened again.
  return (
    <Sheet
      visible={visible}
      title={code ? copy.codeReady : copy.create}
      place="middle"
      busy={isPending}
      onClose={onClose}
      style={styles.sheet}
      footer={code ? undefined : footer}
    >
      {code ? (
        <>
          {/* Several codes must not be mixed up. */}
          <Label>{nameOf(code.merchantId)}</Label>
          <Code>{code.text}</Code>
        </>
      ) : (
        <>
          <Label>{copy.merchant}</Label>
          <TenantReadView
            read={merchants}
            icon="storefront-outline"
            isEmpty={(data) => data.merchants.length === 0}
            empty={copy.noMerchant}
          >
            {(data) => (
              <SteadyScroll nestedScrollEnabled style={styles.merchants} contentContainerStyle={styles.list}>
                {data.merchants.map(({ id }) => (
                  <Chip
                    key={id}
                    role="radio"
                    label={nameOf(id)}
                    selected={id === merchantId}
                    onPress={() => setMerchantId(id)}
                    style={styles.merchant}
                  />
                ))}
              </SteadyScroll>
            )}
          </TenantReadView>
          <Label>{copy.ownership}</Label>
          <ChipRow label={copy.ownership}>
            {ownerships.map((ownership) => (
              <Chip
                key={ownership}
                role="radio"
                label={copy[ownership]}
                selected={ownership === ownershipType}
                onPress={() => setOwnershipType(ownership)}
              />
            ))}
          </ChipRow>
        </>
      )}
    </Sheet>
  );
}

function Label({ children }: { children: string }) {
  const { theme } = useTheme();
  return <Text style={[styles.label, { color: theme.textSecondary }]}>{children}</Text>;
}

/**
 * The text is selectable so that the code can be copied. Its style fixes the direction from left
 * to right, which keeps the characters in order in an Arabic layout.
 */
function Code({ children }: { children: string }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.box, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}>
      <Text fits selectable style={[styles.code, { color: theme.text }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560 },
  footer: { gap: 10 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  merchants: { maxHeight: 220 },
  list: { gap: 8 },
  merchant: { justifyContent: 'flex-start' },
  box: { alignItems: 'center', padding: 20, borderWidth: 1, borderRadius: 18 },
  code: { ...font.bold, fontSize: 24, lineHeight: 36, letterSpacing: 2, textAlign: 'center', writingDirection: 'ltr' },
});
