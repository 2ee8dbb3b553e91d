import { Image } from 'expo-image';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { shareText } from '@/platform/sharing';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { useBrokenPicture } from '@/ui/widgets/useBrokenPicture';
import { paymentCopy } from './payment.copy';
import { genuineReceivingQr, shareReceivingQrImage } from './receivingQr';

type ReceivingAccountQrProps = {
  url: string | null | undefined;
  /** Says whose code it is, to screen readers and in the share dialog. */
  label?: string;
  /** Shows a note when there is no code. */
  showEmpty?: boolean;
};

/** The public QR code of an account, which payers scan with the wallet's own app. */
export function ReceivingAccountQr({ url, label, showEmpty = false }: ReceivingAccountQrProps) {
  const { language } = useCodUI();
  const address = genuineReceivingQr(url);
  if (address) return <Code key={address} address={address} label={label} />;
  return showEmpty && <CodText muted>{paymentCopy('noGenuinePublicReceivingQrHasBeenRegistered', language)}</CodText>;
}

function Code({ address, label }: { address: string; label: string | undefined }) {
  const { language } = useCodUI();
  const [isBroken, onError] = useBrokenPicture(address);
  const [isUnshared, setUnshared] = useState(false);
  const isShown = useRef(true);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  async function share(send: () => Promise<void>): Promise<void> {
    setUnshared(false);
    await send().catch(() => setUnshared(true));
  }

  function shareImage(): Promise<void> {
    const owner = mobileSessionOwner(signedInSession());
    return shareReceivingQrImage(
      address,
      label ?? paymentCopy('publicReceivingQr', language),
      () => isShown.current && owner === mobileSessionOwner(signedInSession()),
    );
  }

  return (
    <>
      <CodText>{paymentCopy('publicReceivingQr', language)}</CodText>
      {isBroken ? (
        <CodText error>{paymentCopy('unableToLoadTheQrImageVerifyTheRegisteredUrl', language)}</CodText>
      ) : (
        <Image
          source={{ uri: address }}
          // The code of a new account may have the address of the old one.
          cachePolicy="none"
          contentFit="contain"
          accessibilityLabel={label ?? paymentCopy('recipientPublicReceivingQr', language)}
          onError={onError}
          style={styles.code}
        />
      )}
      <CodText muted>
        {paymentCopy(
          'receivingDetailsOnlyThisPublicQrCannotConnectAWalletOrApproveALinkedDeviceAndDoesNotVerifyProviderFunds',
          language,
        )}
      </CodText>
      <CodButton
        secondary
        icon="download-outline"
        label={paymentCopy('saveOrShareQrImage', language)}
        disabled={isBroken}
        onPress={() => share(shareImage)}
      />
      <CodButton
        secondary
        icon="share-social-outline"
        label={paymentCopy('shareReceivingLink', language)}
        onPress={() => share(() => shareText(address))}
      />
      {isUnshared && <CodText error>{paymentCopy('sharingIsUnavailable', language)}</CodText>}
    </>
  );
}

const styles = StyleSheet.create({
  code: { width: 220, height: 220, alignSelf: 'center', borderRadius: 16, backgroundColor: '#FFFFFF' },
});
