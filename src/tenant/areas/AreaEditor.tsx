/*
 * Holds the form for creating or changing an area. The typed values live in the editor's own
 * state, starting from what `areaFormFor` returns, and `NewAreaFields` writes into the same state
 * through `change`. Saving runs the values through `readAreaForm`: a fault is shown in place, and
 * a valid command goes to `onSave`. The parent sends it and reports back through `busy` and
 * `outcome`, so the typed values survive a failed attempt for as long as the editor stays mounted.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AREA_KINDS, areaLabel } from '@/accounts/geography/areas';
import { GeoButton } from '@/accounts/geography/kit/GeoButton';
import { GeoField } from '@/accounts/geography/kit/GeoField';
import { GeoSheet } from '@/accounts/geography/kit/GeoSheet';
import { GEO_DANGER, geoStyles } from '@/accounts/geography/kit/geoStyles';
import type { Place } from '@/accounts/geography/places';
import { ReferencePlaceBrowser } from '@/accounts/geography/ReferencePlaceBrowser';
import { Text } from '@/ui/controls/Text';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { TenantRecordPicker } from '../picker/TenantRecordPicker';
import { AreaFailure, type AreaFailureProps } from './AreaFailure';
import {
  type AreaFault,
  type AreaForm,
  type AreaFormCommand,
  type AreaTarget,
  areaFormFor,
  readAreaForm,
} from './areaForm';
import { areaFormCopy, areaKindChoices } from './areas.copy';
import type { CoveredCity } from './coverage';

type AreaEditorProps = {
  /**
   * With `area` set, an existing area is edited, and city, kind and place are not offered. With
   * `parent` set, the new area lies inside another one and its city is locked.
   */
  editor: AreaTarget;
  /** The cities in which areas can be added. */
  cities: CoveredCity[];
  /**
   * If undefined, the first covered city is proposed. If there are no covered cities either, the
   * form starts from an undefined city.
   */
  initialCityId: string | undefined;
  busy: boolean;
  outcome: AreaFailureProps;
  onClose: () => void;
  /**
   * Receives a command that `readAreaForm` has accepted, not the raw form.
   */
  onSave: (intent: AreaFormCommand) => void;
};

/** The form for a new area, or for the names and order of an existing one. */
export function AreaEditor({ editor, cities, initialCityId, busy, outcome, onClose, onSave }: AreaEditorProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = areaFormCopy[language];
  const { area, parent } = editor;
  // Kept in state so that it stays as it was on the first render. It is the yardstick for unsaved
  // changes, so it must not shift when `cities` arrives or changes later. For the same reason,
  // another `editor` passed to a mounted form would not refill it; that takes a new mount.
  const [blank] = useState(() => areaFormFor(editor, initialCityId ?? cities[0]?.id));
  const [form, setForm] = useState(blank);
  // The fault doubles as the key of its message in `areaFormCopy`.
  const [fault, setFault] = useState<AreaFault>();
  // Merges into the latest state and not into the rendered one, so two changes made before the
  // next render both survive.
  const change = (changed: Partial<AreaForm>) => setForm((now) => ({ ...now, ...changed }));
  const quiet = [geoStyles.body, { color: theme.textSecondary }];

  // Compares contents and not whether anything was touched: a name typed and deleted again closes
  // without a question. JSON leaves out undefined values, so a place that was linked and then
  // unlinked does not count as a change either.
  function leave() {
    if (JSON.stringify(form) === JSON.stringify(blank)) onClose();
    else confirmDiscard(language, onClose);
  }

  // `readAreaForm` answers with an object for a valid command, or otherwise with the name of a
  // fault. The old fault is cleared on success because it takes the place of `AreaFailure`, and
  // would hide the reason if the server then refuses the command.
  function save() {
    const intent = readAreaForm(form, editor);
    const isWish = typeof intent === 'object';
    setFault(isWish ? undefined : intent);
    if (isWish) onSave(intent);
  }

  return (
    <GeoSheet visible title={area ? copy.editTitle : copy.newTitle} onClose={leave} busy={busy}>
      <SteadyScroll contentContainerStyle={styles.form}>
        {parent && <Text style={quiet}>{`${copy.within}: ${areaLabel(parent, language)}`}</Text>}
        <GeoField
          label={copy.nameAr}
          value={form.nameAr}
          onChange={(nameAr) => change({ nameAr })}
          placeholder="الحي الجنوبي"
          direction="rtl"
          disabled={busy}
        />
        <GeoField
          label={copy.nameEn}
          value={form.nameEn}
          onChange={(nameEn) => change({ nameEn })}
          placeholder="South neighborhood"
          direction="ltr"
          disabled={busy}
        />
        {!area && (
          <NewAreaFields form={form} cities={cities} isCityFixed={parent !== undefined} busy={busy} onChange={change} />
        )}
        <GeoField
          label={copy.sortOrder}
          value={form.sortOrder}
          onChange={(sortOrder) => change({ sortOrder })}
          numeric
          disabled={busy}
        />
        <Text style={quiet}>{copy.notice}</Text>
        {fault ? (
          <Text role="alert" style={[geoStyles.body, styles.fault]}>
            {copy[fault]}
          </Text>
        ) : (
          <AreaFailure {...outcome} />
        )}
        <GeoButton primary label={busy ? copy.saving : copy.save} disabled={busy} onPress={save} />
      </SteadyScroll>
    </GeoSheet>
  );
}

type NewAreaFieldsProps = Pick<AreaEditorProps, 'cities' | 'busy'> & {
  form: AreaForm;
  /** Set for a part of another area, which lies in the same city. */
  isCityFixed: boolean;
  /**
   * Takes just the changed fields and leaves the others as they are.
   */
  onChange: (changed: Partial<AreaForm>) => void;
};

/** City, type and directory place of an area. They can only be chosen for a new one. */
function NewAreaFields({ form, cities, isCityFixed, busy, onChange }: NewAreaFieldsProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = areaFormCopy[language];
  // Kept outside the form, so that opening the directory does not count as an unsaved change.
  const [isBrowsing, setBrowsing] = useState(false);
  // Choosing another city also removes `place`, so that a link made under the former city is not
  // carried over. A cleared city is stored as an empty text, whereas a removed place becomes
  // undefined.
  const { cityId, kind, place } = form;
  return (
    <>
      <TenantRecordPicker
        kind="CITY"
        label={copy.city}
        value={cityId}
        selectedLabel={cities.find(({ id }) => id === cityId)?.name}
        onChange={(city) => onChange({ cityId: city?.id ?? '', place: undefined })}
        disabled={busy || isCityFixed}
      />
      <View style={styles.kinds}>
        <Text style={[styles.label, { color: theme.text }]}>{copy.kind}</Text>
        <View style={geoStyles.row}>
          {AREA_KINDS.map((one) => (
            <GeoButton
              key={one}
              label={areaKindChoices[language][one]}
              selected={one === kind}
              disabled={busy}
              onPress={() => onChange({ kind: one })}
            />
          ))}
        </View>
      </View>
      <GeoButton
        icon="map-outline"
        label={place?.name ?? copy.linkPlace}
        disabled={busy}
        onPress={() => setBrowsing(true)}
      />
      {place && <GeoButton label={copy.unlinkPlace} disabled={busy} onPress={() => onChange({ place: undefined })} />}
      <ReferencePlaceBrowser
        visible={isBrowsing}
        onClose={() => setBrowsing(false)}
        onSelect={({ id, name }) => onChange({ place: { id, name } })}
        canSelect={isSettlement}
        selectionHint={copy.placeHint}
      />
    </>
  );
}

/**
 * Excludes the four listed types, so the directory can be browsed through them but a link needs
 * something smaller. A type missing from the list counts as selectable: `DISTRICT` gives false,
 * and a new type would give true until it is added here.
 */
function isSettlement({ type }: Place): boolean {
  return !['COUNTRY', 'GOVERNORATE', 'DISTRICT', 'SUBDISTRICT'].includes(type);
}

const styles = StyleSheet.create({
  form: { gap: 16, padding: 20 },
  kinds: { gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  fault: { color: GEO_DANGER },
});
