import { api } from '@/business/adapter';
import type { DeliveryProof } from '@/business/drivers/drivers.api';
import { hasStatus } from '@/core/apiError';
import { readTwice } from '@/core/runCommand';
import { writeJpeg } from '@/platform/images';
import { discardFile } from '@/platform/temporaryFiles';
import { useCommand } from '@/ui/commands/useCommand';

export type RecordedProof = Required<DeliveryProof> & {
  kind: 'delivery-photo' | 'signature';
  /** Width in pixels of a photo that has been made smaller. */
  width?: number;
};

/**
 * Uploads the proof of an order that has none yet. Resolves to its address on the server. A photo takes long on a weak
 * signal, so one that has arrived although its answer was lost is not sent again.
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
        // The server has accepted the file without storing it, and does not say why.
        if (!url) throw new Error();
        return url;
      },
      read: async () => {
        const order = await readTwice(() => api().drivers.missionDetails(driver, orderId));
        return (proof.kind === 'signature' ? order.signatureUrl : order.deliveryPhotoUrl) ?? '';
      },
      isDone: (url) => url !== '',
    }),
  });
}

const FIRST_WIDTH = 1280;
const LEAST_WIDTH = 640;

/** The width to which the last photo that was too large has been reduced. */
let lastWidth: number | undefined;

/**
 * A smaller copy of a photo that is too large for the server or for the signal. A copy that is still too large gets
 * smaller with each call.
 */
export async function lighterProof(proof: RecordedProof): Promise<RecordedProof> {
  if (proof.kind !== 'delivery-photo') return proof;
  lastWidth = proof.width ? Math.max(LEAST_WIDTH, Math.round(proof.width * 0.6)) : FIRST_WIDTH;
  return withWidth(proof, lastWidth);
}

/** A new photo in the size of the last one that was too large, so that it does not fail first, too. */
export async function asLightAsLast(photo: RecordedProof): Promise<RecordedProof> {
  if (!lastWidth) return photo;
  const lighter = await withWidth(photo, lastWidth).catch(() => photo);
  if (lighter !== photo) await discardFile(photo.uri);
  return lighter;
}

async function withWidth(photo: RecordedProof, width: number): Promise<RecordedProof> {
  const { uri } = await writeJpeg(photo.uri, { quality: 0.6, size: { width } });
  return { ...photo, uri, fileType: 'image/jpeg', width };
}
