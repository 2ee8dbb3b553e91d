/*
 * Edits the reply-to address for invoices, the default language and the default currency. What was
 * read and what the user has changed are kept apart: the form lays the changes over the stored
 * settings, and a save sends the changes with the version they began from. If a colleague saved in
 * between, the save is refused, the typed values stay, and the next save starts from the settings
 * as last read. The screen owns this edit state, above the view that shows or replaces the form.
 */
import { type Dispatch, type SetStateAction, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isConflict } from '@/core/apiError';
import { asString } from '@/core/coercion';
import { isFaultyEmail } from '@/core/email';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import type { ColorScheme } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { type OrganisationChanges, type TenantProfile, withChanges } from './organisation';
import { useTenantProfile, useUpdateTenantProfile } from './organisation.queries';

const copy = copyByLanguage({
  pricing: { ar: 'هامش المستأجر وتسعير الطلب', en: 'Tenant markup & checkout pricing' },
  pricingBody: {
    ar: 'سعر التاجر الأساسي + هامش المستأجر = سعر المنتج للعميل. إعداد موحّد بالنسبة أو المبلغ الثابت.',
    en: 'Merchant base + tenant markup = customer product price. One rule, percentage or fixed.',
  },
  changedElsewhere: {
    ar: 'تغيّرت الإعدادات في مكان آخر. راجع ما أدخلته ثم احفظ مجددًا.',
    en: 'The settings were changed elsewhere. Check what you entered, then save again.',
  },
});

type Edit = {
  /**
   * Holds only the fields the user has touched. A missing field shows the stored value, whereas an
   * empty address counts as a change and leaves the field empty.
   */
  changes: OrganisationChanges;
  /** The settings when the user began to change them. A save names them, so that it tells of a colleague's change. */
  before?: TenantProfile;
};
/**
 * Compared by identity, so always reset to this very object. A new object with empty changes would
 * count as an edit.
 */
const NOTHING_EDITED: Edit = { changes: {} };

/** Settings for the organisation's invoices, language and currency. */
export function TenantSystemScreen() {
  const { language } = useI18n();
  const profile = useTenantProfile();
  const { common } = tenantMobileCopy(language);
  // Lives here and not in the form, so that typed values outlast a form that TenantReadView takes
  // away for a while.
  const [edit, setEdit] = useState<Edit>(NOTHING_EDITED);

  /** Reads the settings again. If a colleague has changed them, the user's own changes are dropped. */
  async function refresh() {
    const { data } = await profile.refetch();
    // Without a starting version, as after a refused save, the changes stay. Otherwise they stay
    // only if the settings read now have the same updatedAt as those the user began from.
    if (data && edit.before && data.updatedAt !== edit.before.updatedAt) setEdit(NOTHING_EDITED);
  }

  return (
    <Page title={common.systemProfile} onRefresh={refresh}>
      <TenantReadView read={profile} icon="business-outline" isEmpty={(organisation) => organisation === null}>
        {(organisation) => organisation && <SettingsForm stored={organisation} edit={edit} onEdit={setEdit} />}
      </TenantReadView>
    </Page>
  );
}

type SettingsFormProps = { stored: TenantProfile; edit: Edit; onEdit: Dispatch<SetStateAction<Edit>> };

function SettingsForm({ stored, edit, onEdit }: SettingsFormProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { common } = tenantMobileCopy(language);
  const { mutateAsync, isPending } = useUpdateTenantProfile();
  // Only a conflict gets a text of this screen, since the user has to check the entries before
  // saving again. For other refusals this function supplies none.
  const { attempt, outcome } = useOutcome(common.systemProfile, (refusal) =>
    isConflict(refusal) ? copy[language].changedElsewhere : undefined,
  );

  // The starting version is missing before the first change and after a conflict. The settings as
  // last read take its place.
  const { changes, before = stored } = edit;
  // The chips follow the user's choice before it is saved. A stored language without a chip, such
  // as French, selects none and stays as it is until a chip is pressed.
  const { defaultLanguage, defaultCurrency } = withChanges(stored, changes);

  // The first change fixes the starting version, and later ones keep it even if the settings are
  // read again meanwhile; otherwise a colleague's change would go unnoticed. Working from the
  // latest state lets two quick changes both count.
  const change = (changed: OrganisationChanges) =>
    onEdit((now) => ({ before: now.before ?? stored, changes: { ...now.changes, ...changed } }));

  // Works with the edit of the render in which the button was pressed. If address A is being sent
  // and the user types B meanwhile, the state is no longer that edit: B stays as a change, and its
  // starting version is dropped because A's save has replaced it.
  async function save() {
    const isSaved = await attempt(async () => {
      try {
        await mutateAsync({ stored: before, changes });
      } catch (error) {
        // The user hears of the change, so the next save is for the settings as they are now.
        if (isConflict(error)) onEdit((now) => ({ changes: now.changes }));
        // Passed on so that attempt learns of the failure. If it ended here, the form would report
        // a success and the typed values would be cleared.
        throw error;
      }
    }, common.saveSuccess);
    // Changes that the user made during the save are not saved yet, so they stay.
    if (isSaved) onEdit((now) => (now === edit ? NOTHING_EDITED : { changes: now.changes }));
  }

  // The status comes from the first of two fields that has a value, and is shown as active if
  // neither has. CommandOutcome is told whether there are unsaved changes, so the message about a
  // finished save goes away with the next change.
  return (
    <>
      <PricingCard />
      <Card small title={common.status}>
        <Text style={[styles.value, { color: theme.text }]}>
          {localizeTenantStatusLabel(stored.status ?? stored.accountStatus ?? 'ACTIVE', language)}
        </Text>
      </Card>
      <View style={[tenantPresentation.inset, styles.card, cardColors(theme)]}>
        <TextField
          label={common.invoiceReplyTo}
          value={changes.invoiceReplyTo ?? asString(stored.invoiceSettings.invoiceEmailReplyTo)}
          onChangeText={(invoiceReplyTo) => change({ invoiceReplyTo })}
          keyboardType="email-address"
          autoCapitalize="none"
        />
      </View>
      <Card small title={common.defaultLanguage}>
        <TenantFilterGroup>
          {['ar', 'en'].map((code) => (
            <Chip
              key={code}
              label={code.toUpperCase()}
              selected={code === defaultLanguage}
              onPress={() => change({ defaultLanguage: code })}
            />
          ))}
        </TenantFilterGroup>
      </Card>
      <Card small title={common.defaultCurrency}>
        <TenantFilterGroup>
          {['SYP', 'USD'].map((code) => (
            <Chip
              key={code}
              label={code}
              selected={code === defaultCurrency}
              onPress={() => change({ defaultCurrency: code })}
            />
          ))}
        </TenantFilterGroup>
      </Card>
      <CommandOutcome outcome={outcome} isEdited={edit !== NOTHING_EDITED} />
      <Button
        label={isPending ? common.loading : common.save}
        disabled={isFaultyEmail(changes.invoiceReplyTo)}
        onPress={save}
      />
    </>
  );
}

/** Link to the prices, which have their own settings. */
function PricingCard() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { pricing, pricingBody } = copy[language];
  return (
    <ActionPressable
      label={pricing}
      onPress={() => openScreen('/(tenant)/pricing')}
      style={[tenantPresentation.inset, styles.card, cardColors(theme)]}
      pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
    >
      <Text style={[styles.title, { color: theme.text }]}>{pricing}</Text>
      <Text style={[styles.body, { color: theme.textSecondary }]}>{pricingBody}</Text>
    </ActionPressable>
  );
}

/**
 * These colours depend on the current theme, so they are worked out while rendering. The style
 * sheet below is created once, when the module loads.
 */
const cardColors = ({ card, cardBorder }: ColorScheme) => ({ backgroundColor: card, borderColor: cardBorder });

/**
 * The card style sets only the width of the border; its colour comes from cardColors, so the two
 * are used together.
 */
const styles = StyleSheet.create({
  card: { gap: 8, borderWidth: 1 },
  value: { ...font.medium, fontSize: 15, lineHeight: 25 },
  title: { ...font.semibold, fontSize: 16, lineHeight: 27 },
  body: { ...font.regular, fontSize: 13, lineHeight: 23 },
});
