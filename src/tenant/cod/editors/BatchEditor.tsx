/*
 * Collects a driver, a currency, a cash point and optionally some orders, and hands them to onSave
 * as a checked body. The form keeps only what the user picked; the points and orders on offer are
 * worked out from `overview` on each render. Picks that are no longer on offer are thus left out
 * of the body, and the user is told when chosen orders have dropped out. The parent sends the body
 * and reports back through `busy` and `message`.
 */
import { type ReactNode, useState } from 'react';
import { toLatinDigits } from '@/ui/input/digits';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { formatCount } from '@/ui/locale/formatCount';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useDriverNames, useTenantDrivers } from '../../partners/partners.queries';
import {
  type BatchBody,
  batchCreateSchema,
  COD_CURRENCIES,
  type CodCurrency,
  type CodOverview,
  isDirectDeposit,
} from '../cashNetwork';
import { batchSheetsCopy } from '../codEditors.copy';
import { codScreenCopy } from '../codScreen.copy';

/**
 * Limits the orders listed for a driver. As `chosen` is matched against that list, it also limits
 * how many orders a body can name.
 */
const MOST_ORDERS = 500;

type BatchEditorProps = {
  overview: CodOverview;
  busy: boolean;
  message: ReactNode;
  onClose: () => void;
  /** Opens the view in which cash points are added and opened. */
  onPoints: () => void;
  /**
   * Called only with a body that has passed the schema and the check for a deposit reference.
   */
  onSave: (body: BatchBody) => Promise<void>;
};

/** Form for a new batch. The server sets its amount, from the cash that the driver holds. */
export function BatchEditor({ overview, busy, message, onClose, onPoints, onSave }: BatchEditorProps) {
  const { language } = useCodUI();
  const copy = batchSheetsCopy[language];
  const drivers = useTenantDrivers();
  const nameOf = useDriverNames();
  // Set anew by each press of save, not while the user types. While it is true, its text takes the
  // place of `message`.
  const [isInvalid, setInvalid] = useState(false);
  const [form, setForm] = useState({
    driverId: '',
    currency: 'SYP' as CodCurrency,
    pointId: '',
    reference: '',
    orderIds: [] as string[],
  });
  // Merges into the latest state, so two changes made before the next render do not undo each
  // other.
  const change = (changed: Partial<typeof form>) => setForm((now) => ({ ...now, ...changed }));

  // A point is left out only if it is known to be closed: one whose openNow is undefined can still
  // be chosen.
  const points = overview.cashPoints.filter(
    ({ active, openNow, acceptedCurrencies }) =>
      active && openNow !== false && acceptedCurrencies.includes(form.currency),
  );
  // The chosen point may have closed meanwhile.
  const point = points.find(({ id }) => id === form.pointId);
  // Only cash still attributed to the driver is offered. An order drops out once its held amount
  // is zero or another type of holder, such as CASH_POINT, has it.
  const orders = overview.custodyOrders
    .filter(
      ({ driverId, currencyCode, held, holderType }) =>
        driverId === form.driverId &&
        currencyCode === form.currency &&
        held.minor > 0n &&
        ['DRIVER', 'UNKNOWN'].includes(holderType),
    )
    .slice(0, MOST_ORDERS);
  // What was chosen stays so in the form: a colleague may have received its cash, and no choice would mean all orders.
  const chosen = form.orderIds.filter((id) => orders.some(({ orderId }) => orderId === id));
  // With three orders picked and one received meanwhile, `chosen` has two and this is true. The
  // user then sees the new count, and the button is tied to the remaining ids through agreesTo.
  // With none left the button is disabled, as the body would otherwise name no orders.
  const isReduced = chosen.length < form.orderIds.length;

  function save() {
    const reference = toLatinDigits(form.reference).trim();
    // Optional fields are left out rather than sent empty. A point that has closed gives undefined
    // here, although its id is still in the form.
    const body = batchCreateSchema.safeParse({
      driverId: form.driverId,
      currencyCode: form.currency,
      cashPointId: point?.id,
      ...(chosen.length > 0 && { orderIds: chosen }),
      ...(reference && { receiptReference: reference }),
    });
    // The body carries only the id of the point, not its type, so the schema cannot tell that a
    // direct deposit needs a reference. That rule is checked here. A reference of mere spaces has
    // been trimmed to nothing and does not count.
    const isComplete = body.success && (!isDirectDeposit(point?.type ?? '') || reference !== '');
    setInvalid(!isComplete);
    // Gives false for an incomplete form, otherwise the promise of onSave. TypeScript knows
    // through isComplete that body.data exists, which works only while both are constants.
    return isComplete && onSave(body.data);
  }

  // Another driver clears the chosen orders, while picking the same one again keeps those still on
  // offer and so ends the warning about lost ones. Another currency also clears the point, as that
  // may not accept it.
  return (
    <CodSheet title={copy.createTitle} busy={busy} onClose={onClose}>
      <ReadView
        read={drivers}
        failure={{ title: copy.noDrivers, Notice: FailureNotice }}
        isEmpty={(list) => list.drivers.length === 0}
        empty={<CodText muted>{copy.noDriverYet}</CodText>}
      >
        {(list) => (
          <CodChoice
            label={copy.driver}
            value={form.driverId}
            options={list.drivers.map(({ id }) => ({ id, name: nameOf(id) }))}
            disabled={busy}
            onChange={(driverId) => change({ driverId, orderIds: driverId === form.driverId ? chosen : [] })}
          />
        )}
      </ReadView>
      <CodChoice
        label={copy.currency}
        value={form.currency}
        options={COD_CURRENCIES.map((code) => ({ id: code, name: currencyLabel(code, language) }))}
        disabled={busy}
        onChange={(currency) =>
          currency !== form.currency && change({ currency: currency as CodCurrency, pointId: '', orderIds: [] })
        }
      />
      {points.length > 0 ? (
        <CodChoice
          label={copy.point}
          value={point?.id ?? ''}
          options={points}
          disabled={busy}
          onChange={(pointId) => change({ pointId })}
        />
      ) : (
        <>
          <CodText muted>{copy.noOpenPoint}</CodText>
          <CodButton secondary label={codScreenCopy[language].points} onPress={onPoints} />
        </>
      )}
      <CodField
        label={copy.transferReference}
        value={form.reference}
        disabled={busy}
        onChange={(reference) => change({ reference })}
      />
      <CodText muted>{copy.ordersNote}</CodText>
      {orders.map(({ orderId, held }) => (
        <CodToggle
          key={orderId}
          label={orderId}
          amount={held}
          value={chosen.includes(orderId)}
          disabled={busy}
          onChange={(isOn) => {
            // Starts from form.orderIds and not from `chosen`, so that orders lost meanwhile stay
            // counted and the warning does not vanish at the next toggle. Taking the id out first
            // keeps it from being listed twice.
            const others = form.orderIds.filter((id) => id !== orderId);
            change({ orderIds: isOn ? [...others, orderId] : others });
          }}
        />
      ))}
      {isInvalid ? (
        <ScrollIntoView>
          <CodText error>{copy.invalidBatch}</CodText>
        </ScrollIntoView>
      ) : (
        message
      )}
      {isReduced && (
        <ScrollIntoView>
          <CodText error>
            {chosen.length > 0 ? `${copy.ordersLeft}: ${formatCount(chosen.length, language)}` : copy.noOrderLeft}
          </CodText>
        </ScrollIntoView>
      )}
      <CodButton
        agreesTo={isReduced ? chosen.join() : undefined}
        label={copy.create}
        disabled={isReduced && chosen.length === 0}
        busy={busy}
        onPress={save}
      />
    </CodSheet>
  );
}
