import type { ReactNode } from 'react';
import { RegistrationActions } from '@/ui/kits/registration/RegistrationButton';
import { RegistrationPending } from '@/ui/kits/registration/RegistrationPending';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import type { ApplicantRole } from '../../applications/applicantTypes';
import { leaveSignUp, SignUpPage } from './SignUpPage';

export type WizardStep = { title: string; isComplete: boolean; content: ReactNode };

type SignUpWizardProps = {
  role: ApplicantRole;
  steps: readonly WizardStep[];
  /** Counted from 0. */
  step: number;
  /** Including the steps after the form, such as the documents. */
  totalSteps: number;
  onStep: (step: number) => void;
  /** Called by the button that leads to the next step. */
  onNext: () => unknown;
  nextLabel?: string;
  isBusy: boolean;
};

/** The steps of an application, one page each. */
export function SignUpWizard({ role, steps, step, totalSteps, onStep, onNext, nextLabel, isBusy }: SignUpWizardProps) {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const { title, isComplete, content } = steps[step] ?? { title: '', isComplete: false, content: null };

  function goBack() {
    if (isBusy) return;
    if (step === 0) leaveSignUp();
    else onStep(step - 1);
  }

  return (
    <SignUpPage
      role={role}
      step={step + 1}
      totalSteps={totalSteps}
      sectionTitle={title}
      onBack={goBack}
      footer={
        <RegistrationActions
          backLabel={text.back}
          nextLabel={nextLabel ?? text.next}
          onBack={goBack}
          onNext={onNext}
          loading={isBusy}
          disabled={!isComplete}
        />
      }
    >
      {content}
    </SignUpPage>
  );
}

/** Last page of every application: it was sent and waits for its review. */
export function SubmittedPage({ role, totalSteps }: Pick<SignUpWizardProps, 'role' | 'totalSteps'>) {
  const { language } = useI18n();
  return (
    <SignUpPage
      role={role}
      step={totalSteps}
      totalSteps={totalSteps}
      sectionTitle={registrationCopy(language).pendingTitle}
      footer={null}
    >
      <RegistrationPending role={role} />
    </SignUpPage>
  );
}
