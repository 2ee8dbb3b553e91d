import { readCount, toLatinDigits } from '@/ui/input/digits';
import {
  type CashPoint,
  type CashPointType,
  COD_CURRENCIES,
  type CodCurrency,
  type PointBody,
  pointCreateSchema,
} from '../cashNetwork';
import { minorToDecimal, typedByCurrency, typedCoordinate } from './typedValues';

export const days = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
export type Day = (typeof days)[number];

/**
 * The hours of a day and the capacity for a currency are fields of their own, so that whoever changes one keeps what a
 * colleague saves in the others meanwhile.
 */
export type PointForm = Record<Day | CodCurrency, string> & {
  name: string;
  type: CashPointType;
  governorateId: string;
  cityId: string;
  zoneId: string;
  address: string;
  latitude: string;
  longitude: string;
  currencies: CodCurrency[];
  alwaysOpen: boolean;
  priority: string;
  /** Staff members by id, and whether they may receive cash here. */
  cashiers: Record<string, boolean>;
  notes: string;
  active: boolean;
};

export function pointFormOf(point?: CashPoint): PointForm {
  const openingHours = point?.openingHours ?? {};
  const hoursOf = (day: Day) =>
    point ? (openingHours[day] ?? []).map((hours) => hours.join('-')).join(', ') : '08:00-20:00';
  return {
    name: point?.name ?? '',
    type: point?.type ?? 'TENANT_OFFICE',
    governorateId: point?.governorateId ?? '',
    cityId: point?.cityId ?? '',
    zoneId: point?.zoneId ?? '',
    address: point?.address ?? '',
    latitude: String(point?.latitude ?? ''),
    longitude: String(point?.longitude ?? ''),
    currencies: point?.acceptedCurrencies ?? ['SYP'],
    SYP: minorToDecimal(point?.capacityByCurrency.SYP),
    USD: minorToDecimal(point?.capacityByCurrency.USD),
    alwaysOpen: point !== undefined && Object.keys(openingHours).length === 0,
    ...(Object.fromEntries(days.map((day) => [day, hoursOf(day)])) as Record<Day, string>),
    priority: String(point?.priority ?? 100),
    cashiers: Object.fromEntries((point?.authorizedCashierIds ?? []).map((id) => [id, true])),
    notes: point?.notes ?? '',
    active: point?.active ?? true,
  };
}

/**
 * The body to send, or undefined when a field is unreadable or the fields contradict each other. `stored` is undefined
 * for a new point, which cannot be a wallet.
 */
export function pointBody(typed: PointForm, stored?: PointForm): PointBody | undefined {
  const form = { ...typed, ...Object.fromEntries(days.map((day) => [day, toLatinDigits(typed[day])])) };
  const isCashier = form.type === 'AUTHORIZED_CASHIER';
  const latitude = typedCoordinate(form.latitude);
  const longitude = typedCoordinate(form.longitude);
  const authorizedCashierIds = Object.keys(form.cashiers).filter((id) => form.cashiers[id]);
  const isMissingCashier = isCashier && authorizedCashierIds.length === 0;
  const isHalfPlace = (latitude === null) !== (longitude === null);
  if (isMissingCashier || isHalfPlace || (!stored && form.type === 'WALLET_PROVIDER')) return undefined;

  // Stored hours may have a form that cannot be typed, such as 24:00, so they are sent only when they change. A cashier
  // has none, even if some were typed before the type was changed.
  const hasNewHours = !isCashier && (['alwaysOpen', ...days] as const).some((name) => form[name] !== stored?.[name]);
  const openingHours = !hasNewHours || form.alwaysOpen ? {} : typedHours(form, stored);
  if (!openingHours) return undefined;
  const { success, data } = pointCreateSchema.safeParse({
    type: form.type,
    name: form.name,
    latitude,
    longitude,
    active: form.active,
    notes: form.notes.trim() || null,
    address: form.address.trim() || null,
    governorateId: form.governorateId || null,
    cityId: form.cityId || null,
    zoneId: form.zoneId || null,
    acceptedCurrencies: form.currencies,
    capacityByCurrency: typedByCurrency(
      form,
      COD_CURRENCIES.filter((currency) => form.currencies.includes(currency)),
    ),
    ...(hasNewHours && { openingHours }),
    authorizedCashierIds,
    priority: readCount(form.priority),
  });
  return success ? data : undefined;
}

/**
 * Reads "08:00-12:00, 14:00-20:00" for each day. An empty field means that the point is closed on that day. Hours past
 * midnight cannot be typed, but those that are stored stay when another day changes.
 */
function typedHours(hours: PointForm, stored?: PointForm): Record<string, string[][]> | undefined {
  const read = days.map((day) => {
    const typed = hours[day].trim();
    const windows = typed === '' ? [] : typed.split(/[,،]/);
    return [day, windows.map((window) => window.split('-').map((time) => time.trim()))] as const;
  });
  const isReadable = read.every(
    ([day, windows]) =>
      hours[day] === stored?.[day] || windows.every(([from = '', to = '', ...rest]) => from < to && rest.length === 0),
  );
  return isReadable ? Object.fromEntries(read) : undefined;
}
