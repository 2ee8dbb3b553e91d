/*
 * Shows a searchable, paged list of staff with a switch for each. The search text and page in
 * `view` go to `useCashiers`, and the rows it returns are joined with the people already chosen. A
 * switch passes `onChange` a map with just the id that was switched, not the whole choice.
 */
import { useState } from 'react';
import { PagedList } from '@/ui/controls/Pager';
import { finds } from '@/ui/input/finds';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useMemberNames } from '../../team/team.queries';
import { useCashiers } from '../cashNetwork.queries';
import { pointEditorCopy } from '../codEditors.copy';
import type { PointForm } from './pointForm';

/**
 * An id set to false is somebody who was switched off. The count in the heading and `pointBody`
 * leave such ids out.
 */
type Cashiers = PointForm['cashiers'];
type CashierChoiceProps = { chosen: Cashiers; disabled: boolean; onChange: (changed: Cashiers) => void };

/**
 * The staff members who may receive cash at a point. The list begins with whoever is chosen: the server refuses a point
 * with a cashier who has left the team, and no longer lists him.
 */
export function CashierChoice({ chosen, disabled, onChange }: CashierChoiceProps) {
  const { language } = useCodUI();
  const copy = pointEditorCopy[language];
  const [view, setView] = useState({ search: '', page: 1 });
  const staff = useCashiers(view.search, view.page);
  const nameOf = useMemberNames();
  // Built from the keys, so somebody just switched off keeps his row and can be switched on again.
  // On page 1 those rows come first if they match the search; later pages show what the query
  // returns.
  const chosenStaff = Object.keys(chosen)
    .map((id) => ({ id, name: nameOf(id) }))
    .filter(({ name }) => view.page === 1 && finds(view.search, [name]));
  // Chosen people who are also in `items` are dropped from the front part, since the same id twice
  // would give two rows one key.
  return (
    <>
      <CodText>{`${copy.cashiers} · ${Object.values(chosen).filter(Boolean).length}`}</CodText>
      <CodField
        label={copy.searchStaff}
        maxLength={160}
        value={view.search}
        onChange={(search) => setView({ search, page: 1 })}
      />
      <ReadView
        read={staff}
        failure={{ title: copy.noStaff, Notice: FailureNotice }}
        loading={<CodText muted>{copy.loadingStaff}</CodText>}
      >
        {({ items, total }) => (
          <PagedList>
            {[...chosenStaff.filter(({ id }) => !items.some((one) => one.id === id)), ...items].map(({ id, name }) => (
              <CodToggle
                key={id}
                label={name || id}
                value={chosen[id] === true}
                disabled={disabled}
                onChange={(isOn) => onChange({ [id]: isOn })}
              />
            ))}
            <CodPager page={view.page} total={total} onPage={(page) => setView({ ...view, page })} />
          </PagedList>
        )}
      </ReadView>
    </>
  );
}
