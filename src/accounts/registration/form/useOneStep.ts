import { useState } from 'react';
import { useSinglePress } from '@/ui/widgets/useSinglePress';

/** A form does one thing at a time: whatever else is pressed meanwhile, the way back included, does nothing. */
export function useOneStep(onFailure: (error: unknown, step: string) => void) {
  const [running, setRunning] = useState<string>();
  const { onPress: run } = useSinglePress(async (step: string, action: () => unknown) => {
    setRunning(step);
    try {
      await action();
    } catch (error) {
      onFailure(error, step);
    }
    setRunning(undefined);
  });
  return { running, run };
}
