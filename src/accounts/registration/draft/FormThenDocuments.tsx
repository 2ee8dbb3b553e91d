import { useState } from 'react';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import type { StartedApplication } from '../../applications/applications';
import type { Draft } from '../applicantSignUp.api';
import { SignUpWizard, SubmittedPage, type WizardStep } from '../form/SignUpWizard';
import { useOneStep } from '../form/useOneStep';
import { registrationErrorMessage } from '../registrationErrorMessage';
import { ApplicantDraftStep, documentChoices } from './ApplicantDraftStep';
import { useDraft } from './useDraft';

type FormThenDocumentsProps = {
  role: 'merchant' | 'tenant';
  steps: readonly WizardStep[];
  open: () => Promise<StartedApplication>;
  submit: (draft: Draft) => Promise<void>;
  onSubmitted: () => void;
};

/** How stores and operators apply: the last step of the form sends it as a draft, and then its documents follow. */
export function FormThenDocuments({ role, steps, open, submit, onSubmitted }: FormThenDocumentsProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const [step, setStep] = useState(0);
  const totalSteps = steps.length + 1;
  const application = useDraft({ role, wantedTypes: documentChoices[role], open, submit, onSubmitted });
  const { running, run } = useOneStep((error) =>
    premiumAlert(text.submit, registrationErrorMessage(error, language), undefined, { variant: 'error' }),
  );

  function goOn() {
    if (step < steps.length - 1) return setStep(step + 1);
    // A list that could not be read before may have arrived since, and something has to be chosen from it now.
    const missing = steps.findIndex(({ isComplete }) => !isComplete);
    return missing < 0 ? run(text.submit, application.start) : setStep(missing);
  }

  if (application.isSubmitted) return <SubmittedPage role={role} totalSteps={totalSteps} />;
  if (application.draft) {
    return <ApplicantDraftStep role={role} application={application} totalSteps={totalSteps} />;
  }
  return (
    <SignUpWizard
      role={role}
      steps={steps}
      step={step}
      totalSteps={totalSteps}
      onStep={setStep}
      onNext={goOn}
      isBusy={running !== undefined}
    />
  );
}
