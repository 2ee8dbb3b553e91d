import { useEffect, useEffectEvent } from 'react';
import { parseStored } from '@/core/coercion';
import { useFormDraft } from '@/core/formDraft';
import { mobileSessionOwner, signedInSession } from '@/core/session/revision';
import { files } from '@/platform/files';
import { oneAtATime } from '@/platform/oneAtATime';
import { storage } from '@/platform/storage';
import { useDriverUser } from '../driver.queries';
import type { RecordedProof } from './deliveryProof.queries';

const STORAGE_KEY = '@nolto_sy_driver_proofs';

/** What a driver has recorded and not sent yet, by order. */
type Proofs = Record<string, RecordedProof>;

const currentOwner = () => mobileSessionOwner(signedInSession());

/** The proofs of the signed-in driver. Those whose file the phone has deleted to free storage are left out. */
async function readProofs(): Promise<Proofs> {
  const stored = parseStored(await storage.read(STORAGE_KEY)) as { owner: string; proofs: Proofs } | undefined;
  if (stored?.owner !== currentOwner()) return {};
  const proofs: Proofs = {};
  for (const [orderId, proof] of Object.entries(stored.proofs)) {
    if (await files.size(proof.uri).catch(() => 0)) proofs[orderId] = proof;
  }
  return proofs;
}

const inTurn = oneAtATime();

function keepProof(orderId: string, proof: RecordedProof | undefined): Promise<void> {
  return inTurn(async () => {
    const proofs = { ...(await readProofs()), [orderId]: proof };
    await storage.write(STORAGE_KEY, JSON.stringify({ owner: currentOwner(), proofs }));
  });
}

/**
 * The recorded proof of an order that the server does not have yet. The driver may have left the door by then, so it is
 * kept while they look at another screen, and also when Android ends the app. After a sign-out nobody sees it.
 */
export function useRecordedProof(orderId: string) {
  const [proof, setProof] = useFormDraft<RecordedProof | undefined>(`proof ${orderId}`, () => undefined);

  const restore = useEffectEvent((kept: RecordedProof | undefined) => setProof((last) => last ?? kept));
  const isSignedIn = useDriverUser() !== null;
  useEffect(() => {
    if (!isSignedIn) return;
    inTurn(readProofs).then(
      (proofs) => restore(proofs[orderId]),
      () => undefined,
    );
  }, [isSignedIn, orderId]);

  const change: typeof setProof = (next) =>
    setProof((last) => {
      const changed = next(last);
      // With full storage, the phone still remembers it for as long as the app runs.
      keepProof(orderId, changed).catch(() => undefined);
      return changed;
    });
  return [proof, change] as const;
}
