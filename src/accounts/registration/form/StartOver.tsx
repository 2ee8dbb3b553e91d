import { RegistrationButton } from '@/ui/kits/registration/RegistrationButton';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';

type StartOverProps = { onPress: (() => void) | undefined; disabled?: boolean };

/** Says why a form is filled in already. Without anything to take back, it shows nothing. */
export function StartOver({ onPress, disabled }: StartOverProps) {
  const { language } = useI18n();
  const { typedBefore, startOver } = registrationCopy(language);
  if (!onPress) return null;
  return (
    <RegistrationSection hint={typedBefore}>
      <RegistrationButton secondary icon="refresh" label={startOver} disabled={disabled} onPress={onPress} />
    </RegistrationSection>
  );
}
