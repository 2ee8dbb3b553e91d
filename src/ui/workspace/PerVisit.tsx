import { useFocusEffect, useNavigation } from 'expo-router';
import { Fragment, type ReactElement, useCallback, useState } from 'react';
import { placeOf } from './tabHistory';

type PerVisitProps = { parameters: object | undefined; children: ReactElement };

/**
 * A hidden tab stays mounted when a person leaves it and then serves the next store or order too. In here, every visit
 * has a screen of its own: what was typed, chosen and scrolled is still there after going back to it, and nothing of it
 * shows when the screen is opened anew.
 */
export function PerVisit({ parameters, children }: PerVisitProps) {
  const place = placeOf(parameters);
  return <Fragment key={`${useVisit(place)} ${place}`}>{children}</Fragment>;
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
      // The history is up to date only after the effects of a move. It begins with the second screen.
      const afterMove = (note: (historyLength: number) => void) =>
        void Promise.resolve().then(() => note(navigation.getState()?.history?.length ?? 1));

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
