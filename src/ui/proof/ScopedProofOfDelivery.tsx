/*
 * Reads the proof for one order id and passes it on to `ProofOfDelivery`. Until there is something
 * to show, a reload button, a spinner or nothing takes its place, checked in this order.
 */
import { ActivityIndicator, StyleSheet } from 'react-native';
import { getDeliveryProof } from '@/business/orders/deliveryProof';
import { hasFailed } from '@/core/queryCache';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { useV2Look } from '../kits/v2/useV2Look';
import { V2Button } from '../kits/v2/V2Button';
import { V2Section } from '../kits/v2/V2Section';
import { ProofOfDelivery } from './ProofOfDelivery';
import { proofCopy } from './proof.copy';

/** Loads the proof of delivery by itself, for screens whose order record does not include it. */
export function ScopedProofOfDelivery({ orderId }: { orderId: string }) {
  const { language, palette } = useV2Look();
  const copy = proofCopy[language];
  // The order id is part of the key, so each order has a cached answer of its own.
  const proof = useSessionQuery({
    key: ['delivery-proof', orderId],
    needs: orderId,
    read: (user) => getDeliveryProof(user, orderId),
  });

  if (hasFailed(proof)) {
    return (
      <V2Section>
        <V2Button label={copy.reload} onPress={() => proof.refetch()} kind="secondary" />
      </V2Section>
    );
  }
  if (proof.isLoading)
    return <ActivityIndicator aria-label={copy.loading} color={palette.blue} style={styles.loading} />;
  if (!proof.data) return null;
  const { photoUrl, ...order } = proof.data;
  // The id comes after the spread and so wins over one in the answer. The key closes an opened
  // picture when the order changes.
  return <ProofOfDelivery key={orderId} order={{ ...order, id: orderId, deliveryPhotoUrl: photoUrl }} />;
}

const styles = StyleSheet.create({ loading: { padding: 24 } });
