/*
 * Draws the sheet in which a store types the invitation of a driver. It holds no state of its own:
 * an edit is merged into the form and handed up through onChange, and the owner passes the result
 * back as form. Sending is left to onInvite, whose button stays disabled until isInvitable accepts
 * the form. While busy is true the fields and choices are locked, so the form on view stays the
 * one being sent.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { phoneFault, shortFault } from '@/accounts/registration/form/person';
import { isInvitable } from '@/business/drivers/storeDriverOnboarding';
import type { Language } from '@/core/market';
import { ownDriverCopy } from '@/network/ownDrivers/ownDrivers.copy';
import { SettlementChoices } from '@/network/ownDrivers/SettlementChoices';
import type { SettlementMode } from '@/network/ownDrivers/storeDriver';
import { randomUuid } from '@/platform/randomId';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { ownTeamCopy } from './ownDrivers.copy';

/**
 * Text is kept just as typed, spaces included. It is trimmed when the invitation is sent, not
 * here, so a failed sending leaves the fields unchanged.
 */
export type InviteForm = {
  /**
   * Goes out together with the invitation. It stays the same while one form is edited and sent
   * again; a new form gets a new one.
   */
  id: string;
  name: string;
  phone: string;
  email: string;
  language: Language;
  /** How this driver is paid. Undefined until the user chooses; the store's default then applies. */
  mode?: SettlementMode;
};

/** Form for the next driver. It keeps the language of the last invitation. */
export function emptyInvitation(language: Language = 'ar'): InviteForm {
  // No mode is set, so the new form follows the store's terms even if the last driver was given
  // others.
  return { id: randomUuid(), name: '', phone: '', email: '', language };
}

/**
 * The literal types from as const let a chosen key be stored as a Language without a cast.
 */
const languages = [
  { key: 'ar', label: 'العربية' },
  { key: 'en', label: 'English' },
] as const;

type InviteSheetProps = {
  visible: boolean;
  form: InviteForm;
  onChange: (form: InviteForm) => void;
  /**
   * The mode to show as selected: the form's own choice, or the offered terms while form.mode is
   * undefined. The owner works this out.
   */
  mode: SettlementMode;
  busy: boolean;
  /** Message about the last command. */
  outcome: ReactNode;
  onClose: () => void;
  onInvite: () => unknown;
};

export function InviteSheet({ visible, form, onChange, mode, busy, outcome, onClose, onInvite }: InviteSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = ownTeamCopy[language];
  const { name, phone, email, invite } = ownDriverCopy[language];
  // Later keys win, so typing a name replaces only the name and keeps the id, the language and the
  // rest.
  const change = (changed: Partial<InviteForm>) => onChange({ ...form, ...changed });
  const hint = [styles.hint, { color: theme.textSecondary }];
  const caption = [styles.caption, { color: theme.text }];
  return (
    <Sheet
      visible={visible}
      title={copy.inviteTitle}
      busy={busy}
      onClose={onClose}
      footer={
        <View style={styles.actions}>
          {outcome}
          <Button label={busy ? copy.sending : invite} busy={busy} disabled={!isInvitable(form)} onPress={onInvite} />
        </View>
      }
    >
      <Text style={hint}>{copy.inviteHint}</Text>
      <TextField
        label={name}
        value={form.name}
        onChangeText={(typed) => change({ name: typed })}
        faultWhenLeft={shortFault(form.name, language)}
        autoCapitalize="words"
        autoCorrect={false}
        disabled={busy}
      />
      <TextField
        label={phone}
        value={form.phone}
        onChangeText={(typed) => change({ phone: typed })}
        faultWhenLeft={phoneFault(form.phone, language)}
        keyboardType="phone-pad"
        disabled={busy}
      />
      <TextField
        label={email}
        value={form.email}
        onChangeText={(typed) => change({ email: typed })}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        disabled={busy}
      />
      <Text style={caption}>{copy.invitationLanguage}</Text>
      <ChoiceChips
        label={copy.invitationLanguage}
        choices={languages}
        chosen={form.language}
        disabled={busy}
        onChoose={(chosen) => change({ language: chosen })}
      />
      <Text style={caption}>{copy.ownSettlement}</Text>
      <SettlementChoices value={mode} onChange={(chosen) => change({ mode: chosen })} disabled={busy} />
      <Text style={hint}>{copy.ownSettlementHint}</Text>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  actions: { gap: 10 },
  hint: { ...font.regular, fontSize: 13, lineHeight: 22 },
  caption: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
