import { useFocusEffect, useLocalSearchParams, useNavigation } from 'expo-router';
import { type ComponentType, useCallback, useState } from 'react';

/**
 * For the route files of hidden tabs. Such a screen stays mounted when a person leaves it and then serves the next store
 * or order too. With this, every visit has a screen of its own: what was typed, chosen and scrolled is still there after
 * going back to it, and nothing of it shows when the screen is opened anew.
 */
export function perVisit(Screen: ComponentType) {
  return function VisitedScreen() {
    const parameters = JSON.stringify(Object.entries(useLocalSearchParams()).sort());
    return <Screen key={`${useVisit(parameters)} ${parameters}`} />;
  };
}

type Visit = {
  number: number;
  /** Where the visit stands in the navigator's history. It is over once a person has gone back from there. */
  place?: number;
  parameters?: string;
};

function useVisit(parameters: string): number {
  const navigation = useNavigation();
  const [visit, setVisit] = useState<Visit>({ number: 0 });

  useFocusEffect(
    useCallback(() => {
      // The history is up to date only after the effects of a move.
      const afterMove = (note: (historyLength: number) => void) =>
        void Promise.resolve().then(() => note(navigation.getState()?.history?.length ?? 0));

      afterMove((here) =>
        setVisit(({ number, ...last }) => {
          const isAnother = last.parameters === parameters && last.place !== here;
          return { number: isAnother ? number + 1 : number, place: here, parameters };
        }),
      );
      return () =>
        afterMove((length) => {
          if (navigation.isFocused()) return;
          setVisit((last) => (last.place && length < last.place ? { number: last.number + 1 } : last));
        });
    }, [navigation, parameters]),
  );
  return visit.number;
}
