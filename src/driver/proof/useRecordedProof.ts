import { useEffect, useEffectEvent } from 'react';
import { asRecord, parseStored } from '@/core/coercion';
import { useFormDraft } from '@/core/formDraft';
import { files } from '@/platform/files';
import { oneAtATime } from '@/platform/oneAtATime';
import { storage } from '@/platform/storage';
import { discardFile } from '@/platform/temporaryFiles';
import { useDriverUser } from '../driver.queries';
import type { RecordedProof } from './deliveryProof.queries';

const STORAGE_KEY = '@nolto_sy_driver_proofs';

/** What drivers have recorded on this phone and not sent yet, by driver and order. */
type Proofs = Record<string, RecordedProof>;

/** Leaves out the proofs whose file the phone has deleted to free storage. */
async function readProofs(): Promise<Proofs> {
  const stored = asRecord(parseStored(await storage.read(STORAGE_KEY))) as Proofs;
  const proofs: Proofs = {};
  for (const [name, proof] of Object.entries(stored)) {
    if (await files.size(proof.uri).catch(() => 0)) proofs[name] = proof;
  }
  return proofs;
}

const inTurn = oneAtATime();

function keepProof(name: string, proof: RecordedProof | undefined): Promise<void> {
  return inTurn(async () => storage.write(STORAGE_KEY, JSON.stringify({ ...(await readProofs()), [name]: proof })));
}

/**
 * The recorded proof of an order that the server does not have yet. The driver may have left the door by then, so it is
 * kept while they look at another screen, and also when Android ends the app or when they have to sign in again.
 */
export function useRecordedProof(orderId: string) {
  const driver = useDriverUser();
  const name = `${driver?.id} ${orderId}`;
  const [proof, setProof] = useFormDraft<RecordedProof | undefined>(`proof ${name}`, () => undefined);

  const restore = useEffectEvent((kept: RecordedProof | undefined) => setProof((last) => last ?? kept));
  useEffect(() => {
    inTurn(readProofs).then(
      (proofs) => restore(proofs[name]),
      () => undefined,
    );
  }, [name]);

  const change: typeof setProof = (next) =>
    setProof((last) => {
      const changed = next(last);
      // With full storage, the phone still remembers it for as long as the app runs.
      keepProof(name, changed).catch(() => undefined);
      if (last && last.uri !== changed?.uri) void discardFile(last.uri);
      return changed;
    });
  return [proof, change] as const;
}
