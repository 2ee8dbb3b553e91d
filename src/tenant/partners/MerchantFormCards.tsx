/*
 * Provides the cards of the form for a tenant's store: pictures, identity, contacts, payment,
 * settlement and delivery. The cards hold no state of their own: each shows values from the draft
 * it is given and reports an edit through onChange with just the fields that changed. The parent
 * has to merge these into the draft, or the typed text won't appear. For an existing store, the
 * fields built with FormField and the category are locked, while the cards for payment, settlement
 * and delivery take no such flag.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { PaymentAcceptance } from '@/accounts/stores/PaymentAcceptance';
import { DEFAULT_CURRENCY } from '@/core/market';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { TextField, type TextFieldProps } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { Picture } from '@/ui/widgets/Picture';
import { pricingCopy } from '../pricing/pricingSettings.copy';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { isAbove100, NEW_CATEGORY, type TenantMerchantDraft } from './merchantForm';
import { merchantFormCopy } from './merchantForm.copy';
import type { TenantMerchant } from './partners';
import { buildCategoryOptions } from './storeCategories';

export type MerchantCardProps = {
  form: TenantMerchantDraft;
  /**
   * Gets a partial draft. Some edits change two fields in one call, so the parent must apply all
   * the keys it receives and keep the rest.
   */
  onChange: (changed: Partial<TenantMerchantDraft>) => void;
  /** Set for an existing store: only the store itself can change its name, contacts and documents. */
  isExisting?: boolean;
};

/**
 * Maps each field of the draft to its own key if its type is a string and to never if not, then
 * takes the union, in which never disappears. Lists such as cityIds fall out, and so does
 * deliveryRateValue, which can be undefined.
 */
type TextKey = {
  [Key in keyof TenantMerchantDraft]: TenantMerchantDraft[Key] extends string ? Key : never;
}[keyof TenantMerchantDraft];
type FormFieldProps = MerchantCardProps &
  Pick<TextFieldProps, 'keyboardType' | 'multiline' | 'number'> & {
    /**
     * Chooses both the value that is shown and the key that is written, so a wrong name is a
     * compile error.
     */
    name: TextKey;
    label: string;
  };

/**
 * Binds one text input to one field of the draft: with the name 'phone', typing 55 calls onChange
 * with { phone: '55' }. Callers spread their card props into it, which is how isExisting reaches
 * each input and disables it.
 */
export function FormField({ form, onChange, isExisting, name, ...field }: FormFieldProps) {
  // Keyboards tend to capitalise the first letter, which is unwanted in an email or web address.
  // Other fields pass undefined and so set no rule of their own.
  const isAddress = field.keyboardType === 'email-address' || field.keyboardType === 'url';
  // The spread comes first, so that value, onChangeText and disabled can't be replaced by a prop
  // in field.
  return (
    <TextField
      {...field}
      value={form[name]}
      onChangeText={(text) => onChange({ [name]: text })}
      disabled={isExisting}
      autoCapitalize={isAddress ? 'none' : undefined}
    />
  );
}

/** Logo and cover of the store, read-only. */
export function BrandingCard({ form }: Pick<MerchantCardProps, 'form'>) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantFormCopy[language];
  // The label serves as the caption, the picture's label and the React key, so logo and cover need
  // different labels in every language.
  const pictures = [
    { label: copy.storeLogo, uri: form.logoUrl, missing: copy.noLogo, style: styles.logo },
    { label: copy.storeCover, uri: form.coverImageUrl, missing: copy.noCover, style: styles.cover },
  ];
  // Two cases look different: without an address a line of text says that there is no picture,
  // while with one Picture also gets an icon to fall back on.
  return (
    <Card title={copy.branding} subtitle={copy.brandingNote}>
      {pictures.map(({ label, uri, missing, style }) => (
        <View key={label} style={styles.group}>
          <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
          {uri ? (
            <Picture
              uri={uri}
              label={label}
              fallback={<Ionicons name="image-outline" size={26} color={theme.textTertiary} />}
              style={[style, { backgroundColor: theme.surfaceSecondary }]}
            />
          ) : (
            <Text style={[styles.hint, { color: theme.textSecondary }]}>{missing}</Text>
          )}
        </View>
      ))}
    </Card>
  );
}

/**
 * Asks for just the two category fields, so a caller needn't have complete stores.
 */
type IdentityCardProps = MerchantCardProps & {
  /** The operator's stores, whose own categories are offered too. */
  stores: Pick<TenantMerchant, 'storeCategoryId' | 'storeCategoryLabel'>[];
};

export function IdentityCard({ stores, ...card }: IdentityCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantFormCopy[language];
  const { form, onChange, isExisting } = card;
  // Clears the typed name along with the choice. Otherwise a name entered for a new category would
  // stay in the draft after an existing one was picked.
  const choose = (storeCategoryId: string) => onChange({ storeCategoryId, newCategoryName: '' });
  // NEW_CATEGORY is a marker in the place of a category id. It comes last in the row, and choosing
  // it brings up the field for the new name.
  const choices = [...buildCategoryOptions(stores, language), { id: NEW_CATEGORY, label: copy.addNewCategory }];
  // A new store can pick from all the choices. For an existing store the filter leaves only the
  // chip of its current category, disabled, and no chip if that id isn't among the choices.
  return (
    <Card title={copy.identity}>
      <FormField {...card} name="name" label={copy.storeName} />
      <View style={styles.group}>
        <Text style={[styles.label, { color: theme.text }]}>{copy.category}</Text>
        <ChipRow label={copy.category}>
          {choices
            .filter(({ id }) => !isExisting || id === form.storeCategoryId)
            .map(({ id, label }) => (
              <Chip
                key={id}
                role="radio"
                label={label}
                selected={id === form.storeCategoryId}
                disabled={isExisting}
                onPress={() => choose(id)}
              />
            ))}
        </ChipRow>
      </View>
      {form.storeCategoryId === NEW_CATEGORY && (
        <FormField {...card} name="newCategoryName" label={copy.newCategoryLabel} />
      )}
      <FormField {...card} name="description" label={copy.description} multiline />
    </Card>
  );
}

/**
 * The store, the responsible person and the owner have separate fields in the draft, so a change
 * to one leaves the others alone. Spreading card into each field passes isExisting on, which locks
 * the whole card for an existing store.
 */
export function ContactsCard(card: MerchantCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = merchantFormCopy[language];
  const heading = [styles.heading, { color: theme.text }];
  return (
    <Card title={copy.contacts}>
      <Text style={heading}>{copy.storeContact}</Text>
      <FormField {...card} name="phone" label={copy.storePhone} keyboardType="phone-pad" />
      <FormField {...card} name="email" label={copy.storeEmail} keyboardType="email-address" />
      <FormField {...card} name="website" label={copy.website} keyboardType="url" />
      <Text style={heading}>{copy.responsiblePerson}</Text>
      <FormField {...card} name="contactName" label={copy.fullName} />
      <FormField {...card} name="contactEmail" label={copy.contactEmail} keyboardType="email-address" />
      <FormField {...card} name="contactPhone" label={copy.contactPhone} keyboardType="phone-pad" />
      <FormField {...card} name="contactRole" label={copy.rolePosition} />
      <Text style={heading}>{copy.ownerBlock}</Text>
      <FormField {...card} name="ownerName" label={copy.ownerName} />
      <FormField {...card} name="ownerEmail" label={copy.ownerEmail} keyboardType="email-address" />
      <FormField {...card} name="ownerPhone" label={copy.ownerPhone} keyboardType="phone-pad" />
      <FormField {...card} name="ownerRole" label={copy.ownerRole} />
    </Card>
  );
}

/**
 * Leaves out isExisting on purpose of type: cards with these props can't lock themselves for an
 * existing store.
 */
type TermsProps = Pick<MerchantCardProps, 'form' | 'onChange'>;

/**
 * busy comes from the parent and disables the control while it is true. The new setting goes into
 * the draft as codEnabled and isn't sent from here.
 */
export function PaymentCard({ form, onChange, busy }: TermsProps & { busy: boolean }) {
  return (
    <PaymentAcceptance enabled={form.codEnabled} onChange={(codEnabled) => onChange({ codEnabled })} disabled={busy} />
  );
}

/** The percentage of its sales that the store keeps. */
export function SettlementCard({ form, onChange }: TermsProps) {
  const { language } = useI18n();
  const copy = merchantFormCopy[language];
  // The field for the share exists only in this mode. Going back to DEFAULT changes the mode
  // alone, so a typed share stays in the draft and shows up again if OVERRIDE is chosen once more.
  const isOwn = form.revenueShareMode === 'OVERRIDE';
  // The error only marks the field. The typed text goes into the draft either way, so whoever
  // saves the form has to check the limit too.
  return (
    <Card title={copy.settlementRule} subtitle={isOwn ? copy.revenueHintOverride : copy.revenueHintDefault}>
      <ChoiceChips
        label={copy.revenueShareMode}
        choices={[
          { key: 'DEFAULT', label: copy.useDefaultRule },
          { key: 'OVERRIDE', label: copy.useOverrideRule },
        ]}
        chosen={form.revenueShareMode}
        onChoose={(revenueShareMode) => onChange({ revenueShareMode })}
      />
      {isOwn && (
        <TextField
          label={copy.revenueShareValue}
          number="amount"
          trailing="%"
          value={form.revenueShareValue}
          onChangeText={(revenueShareValue) => onChange({ revenueShareValue })}
          error={isAbove100(form.revenueShareValue) ? copy.percentFault : undefined}
        />
      )}
    </Card>
  );
}

/** The store's delivery fee, and whether the store is active. */
export function DeliveryCard({ form, onChange }: TermsProps) {
  const { language } = useI18n();
  const copy = merchantFormCopy[language];
  const { status, typeNewValue } = tenantMobileCopy(language).common;
  // Undefined and '' mean different things here. Undefined follows a change of fee mode and shows
  // the request to type a new value. Text that was typed and then deleted is '', which doesn't
  // show it.
  const { deliveryRateType, deliveryRateValue } = form;
  const isPercent = deliveryRateType === 'PERCENT';
  // The limit applies to percentages alone: 150 is accepted as a fixed amount but marked as a
  // fault when the fee is a percentage.
  const isTooMuch = isPercent && isAbove100(deliveryRateValue);
  // Changing the fee mode drops the value, because the same number would mean something else: a
  // fee of 15 in currency would turn into 15 %. Pressing the mode that is already chosen does
  // nothing, so it can't wipe the value. The reason field shows only for INACTIVE, and switching
  // back to ACTIVE leaves its text in the draft.
  return (
    <Card title={copy.deliveryStatus}>
      <ChoiceChips
        label={copy.deliveryFeeMode}
        choices={[
          { key: 'FIXED', label: copy.fixedAmount },
          { key: 'PERCENT', label: copy.percentage },
        ]}
        chosen={deliveryRateType}
        onChoose={(type) =>
          type !== deliveryRateType && onChange({ deliveryRateType: type, deliveryRateValue: undefined })
        }
      />
      <TextField
        label={copy.deliveryFeeValue}
        number="amount"
        trailing={isPercent ? '%' : currencyLabel(DEFAULT_CURRENCY, language)}
        value={deliveryRateValue ?? ''}
        onChangeText={(typed) => onChange({ deliveryRateValue: typed })}
        hint={pricingCopy[language].feeOfStore}
        error={deliveryRateValue === undefined ? typeNewValue : isTooMuch ? copy.percentFault : undefined}
      />
      <ChoiceChips
        label={status}
        choices={[
          { key: 'ACTIVE', label: copy.active },
          { key: 'INACTIVE', label: copy.inactive },
        ]}
        chosen={form.status}
        onChoose={(chosen) => onChange({ status: chosen })}
      />
      {form.status === 'INACTIVE' && (
        <TextField
          multiline
          label={copy.inactiveReason}
          value={form.inactiveReason}
          onChangeText={(inactiveReason) => onChange({ inactiveReason })}
        />
      )}
    </Card>
  );
}

/**
 * The cover takes its height from its width through aspectRatio: at the full 420 it is 175 high,
 * and at 360 it is 150.
 */
const styles = StyleSheet.create({
  group: { gap: 8 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  heading: { ...font.bold, fontSize: 15, lineHeight: 24 },
  hint: { ...font.regular, fontSize: 13, lineHeight: 22 },
  logo: { width: 84, height: 84, borderRadius: 24 },
  cover: { width: '100%', maxWidth: 420, aspectRatio: 2.4, borderRadius: 20 },
});
