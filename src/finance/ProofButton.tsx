import { useMutation } from '@tanstack/react-query';
import { requireUser } from '@/core/session/guard';
import type { MobileSession } from '@/core/session/record';
import { openWebPage } from '@/platform/webPage';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { useSession } from '@/ui/reads/useSession';

const copy = copyByLanguage({
  proof: { ar: 'عرض الإثبات الخاص', en: 'View private proof' },
  noProof: { ar: 'الإثبات الخاص غير متاح.', en: 'Private proof unavailable.' },
});

/**
 * Opens the proof attached to a payment. `find` gets its address, which the server makes valid for a short time only.
 */
export function ProofButton({ find }: { find: (reader: MobileSession) => Promise<string> }) {
  const { language } = useCodUI();
  const session = useSession();
  const isStillHere = useIsStillHere();

  const { mutateAsync, isPending, isError } = useMutation({
    mutationFn: async () => {
      const address = await find(requireUser(session));
      // The user may have opened another screen meanwhile, which the proof must not cover.
      if (isStillHere()) await openWebPage(address);
    },
  });
  return (
    <>
      <CodButton
        secondary
        icon="document-attach-outline"
        label={copy[language].proof}
        busy={isPending}
        onPress={() => mutateAsync().catch(() => undefined)}
      />
      {isError && <CodText error>{copy[language].noProof}</CodText>}
    </>
  );
}
