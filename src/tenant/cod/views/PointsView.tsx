/*
 * Lists the cash points that match a search text and a status, page by page. The filters belong to
 * the parent and arrive as props, while the wanted page is local state, so a change of filter has
 * to touch both. Editing opens a form through open; switching a point on or off goes straight to
 * act, with the opposite of its current state and the updatedAt the user was looking at. Both need
 * canConfigure to be shown and canAct to be enabled.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { money } from '@/core/money';
import { PagedList, pageOf } from '@/ui/controls/Pager';
import { finds } from '@/ui/input/finds';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField } from '@/ui/kits/cod/CodFields';
import { CodButton, CodCard, CodMoney, CodPager, CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { type CashPoint, COD_CURRENCIES } from '../cashNetwork';
import { codLabel } from '../codNetwork.copy';
import type { NetworkFilters, NetworkProps } from '../codNetworkViews';
import { codScreenCopy } from '../codScreen.copy';

/** The places where drivers may hand over cash. */
export function PointsView({ overview, rights, canAct, open, act, filters, filter }: NetworkProps) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  // Only a wish. The page on display is the one pageOf returns for the rows that are left, and the
  // pager is given that one.
  const [wantedPage, setPage] = useState(1);
  // Filter changes go through here, so that the list starts again at page 1. Someone on page 3
  // would otherwise stay deep in a different, perhaps much shorter list.
  const narrow = (changed: Partial<NetworkFilters>) => {
    filter(changed);
    setPage(1);
  };
  // An empty pointStatus lets both kinds through. ACTIVE makes the comparison true and keeps
  // points with active true; INACTIVE makes it false and keeps those with active false. The type
  // is searched by its label in the current language, so the same words may find other points
  // after a change of language.
  const found = overview.cashPoints.filter(
    ({ active, name, address, type }) =>
      (!filters.pointStatus || active === (filters.pointStatus === 'ACTIVE')) &&
      finds(filters.point, [name, address, codLabel(type, language)]),
  );
  // Paging comes after filtering, and the pager gets found.length as its total, so the page count
  // follows the matches and not the whole network.
  const { page, rows } = pageOf(found, wantedPage);
  return (
    <>
      <CodCard title={copy.cashPointNetworkEnabled}>
        {rights.canConfigure ? (
          <CodButton icon="add" label={copy.addPoint} disabled={!canAct} onPress={() => open({ kind: 'point' })} />
        ) : (
          <CodText muted>{copy.viewAccess}</CodText>
        )}
        <CodField label={copy.searchPoints} value={filters.point} onChange={(point) => narrow({ point })} />
        <CodChoice
          label={copy.pointStatus}
          value={filters.pointStatus}
          options={[
            { id: '', name: copy.allStatuses },
            { id: 'ACTIVE', name: copy.activeChoice },
            { id: 'INACTIVE', name: copy.inactive },
          ]}
          onChange={(pointStatus) => narrow({ pointStatus })}
        />
        {found.length === 0 && (
          <CodText muted>{overview.cashPoints.length === 0 ? copy.noPoints : copy.noMatchingPoints}</CodText>
        )}
      </CodCard>
      <PagedList>
        {rows.map((point) => (
          <CodCard key={point.id} title={point.name}>
            <PointFacts point={point} />
            {rights.canConfigure && (
              <View style={codStyles.row}>
                <CodButton
                  secondary
                  label={copy.editPoint}
                  spokenLabel={`${copy.editPoint} ${point.name}`}
                  disabled={!canAct}
                  onPress={() => open({ kind: 'point', id: point.id })}
                />
                <CodButton
                  secondary
                  label={point.active ? copy.deactivate : copy.activate}
                  spokenLabel={`${point.active ? copy.deactivate : copy.activate} ${point.name}`}
                  disabled={!canAct}
                  onPress={() =>
                    act({
                      kind: 'point-edit',
                      id: point.id,
                      body: { active: !point.active, expectedUpdatedAt: point.updatedAt },
                    })
                  }
                />
              </View>
            )}
          </CodCard>
        ))}
        <CodPager page={page} total={found.length} onPage={setPage} />
      </PagedList>
    </>
  );
}

/**
 * Shows what everyone with access to the view may read; the buttons that change a point stay with
 * the caller.
 */
function PointFacts({ point }: { point: CashPoint }) {
  const { language } = useCodUI();
  const copy = codScreenCopy[language];
  const { type, active, openNow, address, notes, acceptedCurrencies, capacityByCurrency } = point;
  const state = [codLabel(type, language), active ? copy.active : copy.inactive];
  // Undefined means that nothing is known about the opening hours, so neither word is added. False
  // does add the word for closed, which is why this is not a plain truth test.
  if (openNow !== undefined) state.push(openNow ? copy.openNow : copy.closedNow);
  return (
    <>
      <CodText>{state.join(' · ')}</CodText>
      {address && <CodText muted>{address}</CodText>}
      {notes && <CodText muted>{notes}</CodText>}
      <CodText muted>{`${copy.currencies}: ${acceptedCurrencies.join(' · ')}`}</CodText>
      {COD_CURRENCIES.map((code) => {
        // A currency for which money yields nothing gets no row, so only the capacities that are
        // set appear.
        const capacity = money(capacityByCurrency[code], code);
        return capacity && <CodMoney exact compact key={code} label={copy.capacity} amount={capacity} />;
      })}
      <CodText muted>
        {`${copy.cashiers}: ${point.authorizedCashierIds.length} · ${copy.priority}: ${point.priority ?? '—'}`}
      </CodText>
    </>
  );
}
