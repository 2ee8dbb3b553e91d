/*
 * Runs a driver's sign-up as five pages: person, area, vehicle, documents and review. The typed
 * values live in the kept form and the passwords in a state of their own; both go into the person
 * that is sent. Going on from a page without a draft first starts one, then moves the step; the
 * documents page uploads to that application, and the last page sends it. Starting, uploading and
 * sending go through `run`, which names what is busy and hands failures to one alert. Once the
 * application is submitted, a closing page replaces the wizard.
 */
import { useState } from 'react';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { DocumentMissing } from '../../applications/documents.api';
import { startDriverRegistration, submitDriverRegistration } from '../applicantSignUp.api';
import { useDraft } from '../draft/useDraft';
import { FoundFormQuestion } from '../form/FoundFormQuestion';
import { isPersonComplete, noPasswords, personOf } from '../form/person';
import { SignUpWizard, SubmittedPage, type WizardStep } from '../form/SignUpWizard';
import { useKeptForm } from '../form/useKeptForm';
import { useOneStep } from '../form/useOneStep';
import { registrationErrorMessage } from '../registrationErrorMessage';
import { AreaStep, DocumentsStep, PersonStep, ReviewStep, VehicleStep } from './DriverSteps';
import { documentsOf, driverDetails, emptyDriverForm, isAreaComplete, isVehicleComplete } from './driverForm';

/** Place of this step among the others. */
const DOCUMENTS = 3;

/** The first step opens a draft, to which the documents are added; the last one submits it. */
export function DriverRegistrationScreen() {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const { form, clientRequestId, change, forget, found } = useKeptForm('driver', emptyDriverForm);
  // Held apart from the form, so `useKeptForm` is not handed them: whoever opens the screen again
  // has to type them again.
  const [passwords, setPasswords] = useState(noPasswords);
  const [step, setStep] = useState(0);

  const person = personOf(form, passwords);
  // Follows the vehicle as it is now: a MOTORBIKE needs LICENSE, ID and PLATE, a BICYCLE only
  // LICENSE and ID. Going back to change the vehicle changes what the documents page waits for.
  const needed = documentsOf(form);
  const application = useDraft({
    role: 'driver',
    wantedTypes: needed,
    open: () => startDriverRegistration(person, form, { locale: language, clientRequestId }),
    submit: (draft) => submitDriverRegistration(draft, person, driverDetails(form), language),
    onSubmitted: forget,
  });
  const { draft, uploadedTypes: uploaded } = application;
  const { running, run } = useOneStep((error, failed) => {
    // Leads back to the page where the missing document can be added, whichever page the person
    // was on.
    if (error instanceof DocumentMissing) setStep(DOCUMENTS);
    // `failed` is the name given to `run`. An upload passes its type, such as 'PLATE', which is no
    // title for people, so the page's title is shown; the other steps pass a translated title.
    const title = needed.some((type) => type === failed) ? text.documents : failed;
    premiumAlert(title, registrationErrorMessage(error, language), undefined, { variant: 'error' });
  });
  const fields = { form, change };
  // `DOCUMENTS` is an index into this list: a page put in before the documents would move them
  // from 3 to 4.
  const steps: WizardStep[] = [
    {
      title: text.personal,
      isComplete: isPersonComplete(form, passwords),
      content: (
        <FoundFormQuestion found={found}>
          <PersonStep
            {...fields}
            passwords={passwords}
            onChangePasswords={setPasswords}
            isKnown={draft !== undefined}
            isBusy={running !== undefined}
          />
        </FoundFormQuestion>
      ),
    },
    { title: text.coverage, isComplete: isAreaComplete(form), content: <AreaStep {...fields} /> },
    { title: text.vehicle, isComplete: isVehicleComplete(form), content: <VehicleStep {...fields} /> },
    {
      title: text.documents,
      isComplete: needed.every((type) => uploaded.includes(type)),
      content: (
        <DocumentsStep
          types={needed}
          uploaded={uploaded}
          running={running}
          onUpload={(type) => run(type, () => application.upload(type))}
        />
      ),
    },
    { title: text.review, isComplete: true, content: <ReviewStep form={form} /> },
  ];
  const isLast = step === steps.length - 1;

  async function goOn() {
    if (isLast) return run(text.submit, application.send);
    return run(text.driverTitle, async () => {
      // With a draft there already, for instance after going back to the first page, this only
      // moves on. If the start fails, the line below is not reached and the person stays on the
      // page.
      if (!draft) await application.start();
      setStep(step + 1);
    });
  }

  // Has to stay below the hooks, as React needs the same ones called in the same order on each
  // render.
  if (application.isSubmitted) return <SubmittedPage role="driver" totalSteps={steps.length} />;
  return (
    <SignUpWizard
      role="driver"
      steps={steps}
      step={step}
      totalSteps={steps.length}
      onStep={setStep}
      onNext={goOn}
      nextLabel={isLast ? text.submit : undefined}
      isBusy={running !== undefined}
    />
  );
}
