/*
 * Creates a cash point or edits an existing one. The form is the saved point with the user's own
 * changes laid over it, so fresh data from the parent shows up in the fields left untouched. On
 * saving, pointBody turns the form into a body, which goes to onCreate or onChange depending on
 * whether there is a record to change. Coverage and OpeningHours draw parts of the same form and
 * report their changes to the same state.
 */
import { type ReactNode, useState } from 'react';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { CodChoice } from '@/ui/kits/cod/CodChoice';
import { CodField, CodToggle } from '@/ui/kits/cod/CodFields';
import { CodButton, CodText } from '@/ui/kits/cod/CodParts';
import { CodSheet } from '@/ui/kits/cod/CodSheet';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { TenantRecordPicker } from '../../picker/TenantRecordPicker';
import {
  CASH_POINT_TYPES,
  type CashPoint,
  type CashPointType,
  COD_CURRENCIES,
  type PointBody,
  type PointChange,
} from '../cashNetwork';
import { pointEditorCopy } from '../codEditors.copy';
import { codLabel } from '../codNetwork.copy';
import { CashierChoice } from './CashierChoice';
import { days, type PointForm, pointBody, pointFormOf } from './pointForm';

type CashPointEditorProps = {
  /** Undefined for a new point. */
  point: CashPoint | undefined;
  busy: boolean;
  /**
   * Shown above the save button unless the form itself is invalid; that notice takes its place.
   */
  message: ReactNode;
  /** Whether the message says that a colleague has changed the point meanwhile. */
  isOutdated: boolean;
  onClose: () => void;
  onCreate: (body: PointBody) => Promise<void>;
  /**
   * The body also carries the time of the version that the changes were based on.
   */
  onChange: (id: string, body: PointChange) => Promise<void>;
};

/**
 * `on` gathers the props not named here, onCreate and onChange.
 */
export function CashPointEditor({ point, busy, message, isOutdated, onClose, ...on }: CashPointEditorProps) {
  const { language } = useCodUI();
  const copy = pointEditorCopy[language];
  const [isInvalid, setInvalid] = useState(false);
  // Only the fields that the user has changed. The others show what a colleague saves meanwhile.
  const [changes, setChanges] = useState<Partial<PointForm>>({});
  // Worked out on each render and not copied into state, as a copy would go on showing the old
  // values after the point is read again.
  const saved = pointFormOf(point);
  // The cashiers are merged one level deeper. If a and b are saved and only b was changed, a plain
  // spread would replace both by b alone and lose a.
  const form = { ...saved, ...changes, cashiers: { ...saved.cashiers, ...changes.cashiers } };
  // Yields the record that the save refers to. It takes into account whether the user has changed
  // anything and whether the last save was refused as outdated, so `point` itself is not used for
  // the id and time below.
  const typedOver = useTypedOver(point, Object.keys(changes).length > 0, isOutdated);
  const change = (changed: Partial<PointForm>) => setChanges((now) => ({ ...now, ...changed }));
  // Common props of the plain text fields. Latitude and longitude pass their own onChange after
  // these props, and the later one wins.
  const bind = (name: 'name' | 'address' | 'latitude' | 'longitude' | 'priority' | 'notes') => ({
    label: copy[name],
    value: form[name],
    disabled: busy,
    onChange: (text: string) => change({ [name]: text }),
  });

  async function save() {
    // The second argument is the saved form for an existing point and undefined for a new one.
    const body = pointBody(form, point && saved);
    setInvalid(!body);
    // Without a body nothing is sent, and what the user typed stays in the form.
    if (!body) return;
    // Sending updatedAt of the record typed over lets a save by a colleague in between be noticed
    // instead of silently overwritten.
    if (typedOver) await on.onChange(typedOver.id, { ...body, expectedUpdatedAt: typedOver.updatedAt });
    else await on.onCreate(body);
  }

  // WALLET_PROVIDER is offered only for a point saved with that type. The test looks at `point`
  // and not at the form, so the user can still return to it after picking another type. The
  // cashier changes are merged with earlier changes only, so that untouched cashiers do not count
  // as changed.
  return (
    <CodSheet title={point ? copy.editTitle : copy.newTitle} busy={busy} onClose={onClose}>
      <CodField maxLength={200} {...bind('name')} />
      <CodChoice
        label={copy.type}
        value={form.type}
        options={CASH_POINT_TYPES.filter((type) => type !== 'WALLET_PROVIDER' || point?.type === type).map((type) => ({
          id: type,
          name: codLabel(type, language),
        }))}
        disabled={busy}
        onChange={(type) => change({ type: type as CashPointType })}
      />
      <Coverage form={form} change={change} busy={busy} />
      <CodField multiline {...bind('address')} />
      {/* Both change together, so that one place is not mixed with that of a colleague. */}
      <CodField {...bind('latitude')} onChange={(latitude) => change({ latitude, longitude: form.longitude })} />
      <CodField {...bind('longitude')} onChange={(longitude) => change({ latitude: form.latitude, longitude })} />
      {COD_CURRENCIES.map((currency) => {
        const isAccepted = form.currencies.includes(currency);
        // Removing the currency before adding it prevents duplicates and puts it last, which is
        // also the order of the capacity fields. A capacity already typed stays in the form when
        // its currency is switched off, and reappears when it is switched on again.
        const others = form.currencies.filter((one) => one !== currency);
        return (
          <CodToggle
            key={currency}
            label={`${copy.accept} ${currencyLabel(currency, language)}`}
            value={isAccepted}
            disabled={busy}
            onChange={(isOn) => change({ currencies: isOn ? [...others, currency] : others })}
          />
        );
      })}
      {form.currencies.map((currency) => (
        <CodField
          number="amount"
          key={currency}
          label={`${copy.capacity} · ${currencyLabel(currency, language)}`}
          value={form[currency]}
          disabled={busy}
          onChange={(text) => change({ [currency]: text })}
        />
      ))}
      <OpeningHours form={form} change={change} busy={busy} />
      <CodField number="count" maxLength={5} {...bind('priority')} />
      <CashierChoice
        chosen={form.cashiers}
        disabled={busy}
        onChange={(changed) => change({ cashiers: { ...changes.cashiers, ...changed } })}
      />
      <CodField multiline maxLength={2000} {...bind('notes')} />
      <CodToggle label={copy.active} value={form.active} disabled={busy} onChange={(active) => change({ active })} />
      {isInvalid ? (
        <ScrollIntoView>
          <CodText error>{copy.invalid}</CodText>
        </ScrollIntoView>
      ) : (
        message
      )}
      <CodButton label={copy.save} busy={busy} onPress={save} />
    </CodSheet>
  );
}

/**
 * Both sections keep no form state of their own: they read the merged form and hand back only the
 * fields they change.
 */
type SectionProps = { form: PointForm; change: (changed: Partial<PointForm>) => void; busy: boolean };

/**
 * Governorate, city and zone depend on one another, so a new choice empties those below it. Each
 * choice also passes on those above it, which makes them changes of the user: if a colleague saves
 * another governorate meanwhile, the chosen city keeps the one it was picked under.
 */
function Coverage({ form: { governorateId, cityId, zoneId }, change, busy }: SectionProps) {
  const { language } = useCodUI();
  const copy = pointEditorCopy[language];
  // The city waits for a governorate and the zone for a city. Clearing a picker gives no record,
  // which is stored as an empty text and locks the pickers below again.
  return (
    <>
      <TenantRecordPicker
        allowClear
        kind="GOVERNORATE"
        label={copy.governorate}
        value={governorateId}
        disabled={busy}
        onChange={(record) => change({ governorateId: record?.id ?? '', cityId: '', zoneId: '' })}
      />
      <TenantRecordPicker
        allowClear
        kind="CITY"
        label={copy.city}
        value={cityId}
        governorateId={governorateId}
        disabled={busy || governorateId === ''}
        onChange={(record) => change({ governorateId, cityId: record?.id ?? '', zoneId: '' })}
      />
      <TenantRecordPicker
        allowClear
        kind="ZONE"
        label={copy.zone}
        value={zoneId}
        cityId={cityId}
        disabled={busy || cityId === ''}
        onChange={(record) => change({ governorateId, cityId, zoneId: record?.id ?? '' })}
      />
      <CodText muted>{copy.coverageNote}</CodText>
    </>
  );
}

function OpeningHours({ form, change, busy }: SectionProps) {
  const { language } = useCodUI();
  const copy = pointEditorCopy[language];
  // For this type a note takes the place of the hours. Nothing is cleared, so the hours return if
  // the user goes back to another type.
  if (form.type === 'AUTHORIZED_CASHIER') return <CodText muted>{copy.cashierNote}</CodText>;
  // The fields for the days are hidden while the point is always open, but their texts stay in the
  // form and show again once that is switched off.
  return (
    <>
      <CodToggle
        label={copy.alwaysOpen}
        value={form.alwaysOpen}
        disabled={busy}
        onChange={(alwaysOpen) => change({ alwaysOpen })}
      />
      {!form.alwaysOpen && (
        <>
          <CodText muted>{copy.hoursNote}</CodText>
          {days.map((day) => (
            <CodField
              key={day}
              label={copy[day]}
              maxLength={250}
              value={form[day]}
              disabled={busy}
              onChange={(text) => change({ [day]: text })}
            />
          ))}
        </>
      )}
    </>
  );
}
