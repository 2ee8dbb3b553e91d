/*
 * Shows the documents of an application that is already a draft, lets the applicant upload each of
 * them and submits the whole. The draft and its uploaded types live in useDraft, which the caller
 * passes in as application; this page holds just the last failure text. Uploads and the submission
 * go through one useOneStep, so a single busy state governs all the buttons.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { RegistrationActions } from '@/ui/kits/registration/RegistrationButton';
import { RegistrationDocument } from '@/ui/kits/registration/RegistrationDocument';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { applicantCopy, applicantDocumentLabel } from '../../applications/applicant.copy';
import { SignUpPage } from '../form/SignUpPage';
import { useOneStep } from '../form/useOneStep';
import { registrationErrorMessage } from '../registrationErrorMessage';
import type { useDraft } from './useDraft';

/** The documents that an application can hold. Which of them are needed is for the server to say. */
export const documentChoices = {
  merchant: ['BUSINESS_REGISTRATION', 'OWNER_ID', 'VAT_CERTIFICATE'],
  tenant: ['COMPANY_REGISTRATION', 'REPRESENTATIVE_ID', 'VAT_CERTIFICATE'],
} as const;

type DraftDocumentsStepProps = {
  role: keyof typeof documentChoices;
  /**
   * Must be the same useDraft result that the form before this page uses. Another one would know
   * neither the draft nor what has been uploaded.
   */
  application: ReturnType<typeof useDraft>;
  totalSteps: number;
};

/** The last step of a store's or an operator's application. The form has been sent; its documents are still missing. */
export function ApplicantDraftStep({ role, application, totalSteps }: DraftDocumentsStepProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const text = registrationCopy(language);
  const copy = applicantCopy[language];
  const [failure, setFailure] = useState('');
  // Errors of uploads and of the submission both end up as text below the documents, not in a
  // dialog.
  const { running, run } = useOneStep((error) => setFailure(registrationErrorMessage(error, language)));
  const isBusy = running !== undefined;

  // The step name comes back as running. For an upload it is the document type, which puts the
  // loading mark on that one row, while "submit" equals no type and marks none of them.
  const act = (step: string, action: () => Promise<void>) =>
    run(step, () => {
      // Clears the previous message as the step begins, so that an old failure does not stand
      // beside a new attempt.
      setFailure('');
      return action();
    });
  // Does nothing during an upload or a submission. Otherwise reopenForm unsets the application,
  // which brings the form back, while the uploaded types stay in useDraft and are marked again if
  // the same draft is opened once more.
  const goBack = () => !isBusy && application.reopenForm();

  // The documents take the last place in the count, one after the steps of the form. The list
  // shows every type for the role, but submitting is not blocked here when one is absent: the
  // server's refusal arrives as a failure text.
  return (
    <SignUpPage
      role={role}
      step={totalSteps}
      totalSteps={totalSteps}
      sectionTitle={copy.documents}
      onBack={goBack}
      footer={
        <RegistrationActions
          backLabel={text.back}
          nextLabel={text.submit}
          onBack={goBack}
          onNext={() => act('submit', application.send)}
          loading={isBusy}
        />
      }
    >
      <RegistrationSection title={copy.draft} hint={copy.draftHint}>
        <Text style={[styles.line, { color: theme.textSecondary }]}>{copy.fileHint}</Text>
        {documentChoices[role].map((type) => (
          <RegistrationDocument
            key={type}
            label={applicantDocumentLabel(type, language)}
            uploaded={application.uploadedTypes.includes(type)}
            loading={running === type}
            disabled={isBusy}
            onPress={() => act(type, () => application.upload(type))}
          />
        ))}
        {failure !== '' && (
          <Text role="alert" style={[styles.line, { color: colors.error }]}>
            {failure}
          </Text>
        )}
      </RegistrationSection>
    </SignUpPage>
  );
}

const styles = StyleSheet.create({ line: { ...font.medium, fontSize: 13, lineHeight: 21 } });
