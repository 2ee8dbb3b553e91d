import { useFocusEffect, useNavigation } from 'expo-router';
import { Fragment, type ReactElement, useCallback, useState } from 'react';
import { placeOf } from './tabHistory';

type PerVisitProps = { parameters: object | undefined; children: ReactElement };

/**
 * Gives each visit to a screen its own state. A tab stays mounted after the user has left it, and then shows the next
 * store or order. With this wrapper, going back to a screen finds typed text and scroll offset unchanged, while opening
 * it anew starts from scratch.
 */
export function PerVisit({ parameters, children }: PerVisitProps) {
  const place = placeOf(parameters);
  return <Fragment key={`${useVisit(place)} ${place}`}>{children}</Fragment>;
}

type Visit = {
  number: number;
  /** What the screen showed, as `placeOf` names it. */
  place?: string;
  /** Length of the navigation history at this visit. The visit ends when the user goes back past that point. */
  depth?: number;
};

function useVisit(place: string): number {
  const navigation = useNavigation();
  const [visit, setVisit] = useState<Visit>({ number: 0 });

  useFocusEffect(
    useCallback(() => {
      // The navigator updates its history only after the effects of a move. It is undefined until a second screen is
      // opened.
      const afterMove = (note: (depth: number) => void) =>
        void Promise.resolve().then(() => note(navigation.getState()?.history?.length ?? 1));

      afterMove((depth) =>
        setVisit(({ number, ...last }) => {
          const isAnother = last.place === place && last.depth !== depth;
          return { number: isAnother ? number + 1 : number, place, depth };
        }),
      );
      return () =>
        afterMove((depth) => {
          if (navigation.isFocused()) return;
          setVisit((last) => (last.depth && depth < last.depth ? { number: last.number + 1 } : last));
        });
    }, [navigation, place]),
  );
  return visit.number;
}
