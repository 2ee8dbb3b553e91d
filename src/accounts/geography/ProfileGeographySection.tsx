/*
 * Shows the stored address and lets the person change its city, street and details. The section
 * reads the address and hands it to the form, which keeps only the touched fields as `changes` and
 * lays them over `stored` for display. Saving sends these changes together with the address they
 * were typed over, so that a change made elsewhere comes back as a conflict instead of being
 * overwritten. The changes are dropped once a save succeeds and kept when it fails.
 */
import { useState } from 'react';
import { Keyboard, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useTypedOver } from '@/ui/commands/useTypedOver';
import { Text } from '@/ui/controls/Text';
import { FieldOrder } from '@/ui/input/fieldOrder';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { ReadView } from '@/ui/reads/ReadView';
import { useTheme } from '@/ui/theme/useTheme';
import { GeoButton } from './kit/GeoButton';
import { GeoField } from './kit/GeoField';
import { GeoLoading } from './kit/GeoLoading';
import { geoStyles } from './kit/geoStyles';
import { ReferencePlaceBrowser } from './ReferencePlaceBrowser';
import {
  type AddressChanges,
  isAddressComplete,
  isSettlement,
  isZoneAssigned,
  type RegisteredAddress,
} from './registeredAddress';
import { registeredAddressCopy } from './registeredAddress.copy';
import { useRegisteredAddress, useSaveRegisteredAddress } from './registeredAddress.queries';

/** The registered address of a person who works here, at the end of their profile. */
export function ProfileGeographySection() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const address = useRegisteredAddress();
  const copy = registeredAddressCopy[language];

  // Waiting and failure end at `ReadView`: the form is built from an address that has been read
  // and needs no case for a missing one.
  return (
    <View style={[geoStyles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <View>
        <Text role="heading" style={[geoStyles.title, { color: theme.text }]}>
          {copy.title}
        </Text>
        <Text style={[geoStyles.body, { color: theme.textSecondary }]}>{copy.body}</Text>
      </View>
      <ReadView read={address} failure={{ title: copy.unread, Notice: FailureNotice }} loading={<GeoLoading />}>
        {(stored) => <AddressForm stored={stored} />}
      </ReadView>
    </View>
  );
}

function AddressForm({ stored }: { stored: RegisteredAddress }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { mutateAsync, isPending } = useSaveRegisteredAddress();
  // Holds a key for each field that was touched, even if its text is typed back to the stored one.
  // The number of keys therefore decides whether the form counts as edited.
  const [changes, setChanges] = useState<AddressChanges>({});
  const [isChoosing, setIsChoosing] = useState(false);

  const copy = registeredAddressCopy[language];
  // The first match wins, so a refusal that is both about an assigned zone and a conflict gets the
  // text about the zone.
  const { outcome, attempt } = useOutcome(copy.title, (refusal) => {
    if (isZoneAssigned(refusal)) return copy.zoneAssigned;
    return isConflict(refusal) ? copy.changedElsewhere : copy.failed;
  });
  // The order of the spreads matters: with Homs and an old street stored, and only a new street in
  // `changes`, the form shows Homs with the new street. An untouched field follows the next read.
  const address = { ...stored, ...changes };
  // The address to send as the basis of the changes. `stored` alone would not do: a read in the
  // background may replace it while someone types, and the save would then overwrite a change that
  // the person was never told about.
  const typedOver = useTypedOver(stored, Object.keys(changes).length > 0, outcome?.isOutdated);

  const change = (changed: AddressChanges) => setChanges((now) => ({ ...now, ...changed }));

  async function save() {
    // The keyboard would cover the message about the outcome.
    Keyboard.dismiss();
    // `changes` is the object from the render in which the button was pressed. `change` builds a
    // new object each time, so comparing by identity is enough to notice later typing.
    const isSaved = await attempt(() => mutateAsync({ stored: typedOver, changes }), copy.saved);
    // What was typed meanwhile is not saved yet.
    if (isSaved) setChanges((now) => (now === changes ? {} : now));
  }

  // Choosing a city blanks the governorate name, because the stored one may belong to another
  // governorate. The line at the top leaves out empty names: after Homs › Tadmor, choosing Darayya
  // shows just Darayya until the saved address brings its governorate.
  return (
    <FieldOrder>
      <Text style={[geoStyles.body, { color: theme.textSecondary }]}>
        {[address.governorateName, address.cityName].filter(Boolean).join(' › ')}
      </Text>
      <GeoButton
        icon="location-outline"
        label={address.cityName || copy.chooseCity}
        disabled={isPending}
        onPress={() => setIsChoosing(true)}
      />
      <GeoField
        label={copy.street}
        value={address.street}
        disabled={isPending}
        onChange={(street) => change({ street })}
        maxLength={500}
      />
      <GeoField
        label={copy.details}
        value={address.details}
        disabled={isPending}
        onChange={(details) => change({ details })}
        maxLength={500}
      />
      <CommandOutcome outcome={outcome} isEdited={Object.keys(changes).length > 0} />
      <GeoButton
        primary
        icon="save-outline"
        label={copy.save}
        disabled={isPending || !isAddressComplete(address)}
        onPress={save}
      />
      <ReferencePlaceBrowser
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        canSelect={isSettlement}
        selectionHint={copy.hint}
        // In which governorate the city lies comes with the saved address.
        onSelect={({ id, legacyCityId, name }) =>
          change({ cityId: legacyCityId || id, cityName: name, governorateName: '' })
        }
      />
    </FieldOrder>
  );
}
