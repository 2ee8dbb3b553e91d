import type { ReactNode } from 'react';
import { RegistrationButton } from '@/ui/kits/registration/RegistrationButton';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import type { FoundForm } from './useKeptForm';

type FoundFormQuestionProps = { found: FoundForm | undefined; children: ReactNode };

/** Asks whose form was found on the phone, in the place of its fields. Without a found form it shows the fields. */
export function FoundFormQuestion({ found, children }: FoundFormQuestionProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  if (!found) return children;
  return (
    <RegistrationSection hint={text.begunBefore}>
      <RegistrationButton icon="create-outline" label={text.goOn} onPress={found.goOn} />
      <RegistrationButton secondary icon="refresh" label={text.startOver} onPress={found.startOver} />
    </RegistrationSection>
  );
}
