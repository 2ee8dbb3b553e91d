import { skipToken } from '@tanstack/react-query';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { getDeliveryProof } from '@/business/orders/deliveryProof';
import { useAuth } from '@/core/auth/AuthProvider';
import { hasFailed } from '@/core/queryCache';
import { useRead } from '@/ui/reads/useRead';
import { useV2Look } from '../kits/v2/useV2Look';
import { V2Button } from '../kits/v2/V2Button';
import { V2Section } from '../kits/v2/V2Section';
import { ProofOfDelivery } from './ProofOfDelivery';
import { proofCopy } from './proof.copy';

/** Loads the proof of delivery by itself, for screens whose order record does not include it. */
export function ScopedProofOfDelivery({ orderId }: { orderId: string }) {
  const { user } = useAuth();
  const { language, palette } = useV2Look();
  const copy = proofCopy[language];
  const proof = useRead({
    queryKey: ['delivery-proof', user?.id, user?.role, user?.tenantId, orderId],
    queryFn: user && orderId ? () => getDeliveryProof(user, orderId) : skipToken,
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
  return (
    <ProofOfDelivery key={`${user?.id} ${orderId}`} order={{ ...order, id: orderId, deliveryPhotoUrl: photoUrl }} />
  );
}

const styles = StyleSheet.create({ loading: { padding: 24 } });
