import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { paymentCopy } from '@/ui/payments/paymentCopy';
import { genuineReceivingQr } from './receivingQr';

/** The public code of an account, for whoever scans it with the wallet's own app. */
export function ReceivingAccountQr({ url }: { url: string | null | undefined }) {
  const { language } = useCodUI();
  const [broken, setBroken] = useState<string>();
  const address = genuineReceivingQr(url);
  if (!address) return null;
  return (
    <>
      <CodText>{paymentCopy('publicReceivingQr', language)}</CodText>
      {address === broken ? (
        <CodText error>{paymentCopy('unableToLoadTheQrImageVerifyTheRegisteredUrl', language)}</CodText>
      ) : (
        <Image
          source={{ uri: address }}
          contentFit="contain"
          accessibilityLabel={paymentCopy('recipientPublicReceivingQr', language)}
          onError={() => setBroken(address)}
          style={styles.code}
        />
      )}
      <CodText muted>
        {paymentCopy(
          'receivingDetailsOnlyThisPublicQrCannotConnectAWalletOrApproveALinkedDeviceAndDoesNotVerifyProviderFunds',
          language,
        )}
      </CodText>
    </>
  );
}

const styles = StyleSheet.create({
  code: { width: 220, height: 220, alignSelf: 'center', borderRadius: 16, backgroundColor: '#FFFFFF' },
});
