import { api } from '@/business/adapter';
import type { DeliveryProof } from '@/business/drivers/drivers.api';
import { hasStatus } from '@/core/apiError';
import { writeJpeg } from '@/platform/images';
import { useCommand } from '@/ui/commands/useCommand';

export type RecordedProof = Required<DeliveryProof> & {
  kind: 'delivery-photo' | 'signature';
  /** In pixels, of a photo that has been made smaller. */
  width?: number;
};

/**
 * For an order without a proof. Gives the address under which the server keeps it. A photo takes long where the signal
 * is weak: one that has arrived although its answer was lost is not sent again.
 */
export function useUploadProof(orderId: string) {
  return useCommand<RecordedProof, string>({
    role: 'driver',
    plan: (driver, proof) => ({
      record: `proof ${orderId}`,
      intent: proof.fileName,
      before: '',
      send: async () => {
        const upload = (file: RecordedProof) => api().drivers.uploadDeliveryProof(driver, orderId, file);
        const { url } = await upload(proof).catch(async (error) => {
          // Some cameras take photos that are larger than the server admits.
          if (!hasStatus(error, 413)) throw error;
          return upload(await lighterProof(proof));
        });
        // The server has taken the file and stored nothing, and does not say why.
        if (!url) throw new Error();
        return url;
      },
      read: async () => {
        const { deliveryPhotoUrl, signatureUrl } = await api().drivers.missionDetails(driver, orderId);
        return (proof.kind === 'signature' ? signatureUrl : deliveryPhotoUrl) ?? '';
      },
      isDone: (url) => url !== '',
    }),
  });
}

const FIRST_WIDTH = 1280;
const LEAST_WIDTH = 640;

/**
 * For a server or a signal for which the photo is too large: as it is, it would never arrive. Where that was not enough, it
 * gets smaller still.
 */
export async function lighterProof(proof: RecordedProof): Promise<RecordedProof> {
  if (proof.kind !== 'delivery-photo') return proof;
  const width = proof.width ? Math.max(LEAST_WIDTH, Math.round(proof.width * 0.6)) : FIRST_WIDTH;
  const { uri } = await writeJpeg(proof.uri, { quality: 0.6, size: { width } });
  return { ...proof, uri, fileType: 'image/jpeg', width };
}
