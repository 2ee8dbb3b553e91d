/*
 * Puts together a store's sign-up: four steps for the person, the business, the area and a last
 * look, handed to `FormThenDocuments` along with the calls that open and submit the application.
 * All steps share one form from `useKeptForm` and alter it through `change`, which also keeps it
 * on the phone. The category and the chosen operators are worked out anew at each render from that
 * form and the lists read from the server.
 */
import { useState } from 'react';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { submitApplicationDraft, submitMerchantRegistration } from '../applicantSignUp.api';
import { FormThenDocuments } from '../draft/FormThenDocuments';
import { FoundFormQuestion } from '../form/FoundFormQuestion';
import { PersonFields } from '../form/PersonFields';
import { isFilled, isPersonComplete, noPasswords, personOf } from '../form/person';
import { useKeptForm } from '../form/useKeptForm';
import { useServingTenants, useStoreCategories } from '../lists.queries';
import { AreaStep, BusinessStep, ReviewStep } from './MerchantSteps';
import { emptyMerchantForm, isBusinessComplete, merchantDetails, tenantsChosen } from './merchantForm';

export function MerchantRegistrationScreen() {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const { form, clientRequestId, change, forget, found } = useKeptForm('merchant', emptyMerchantForm);
  // Apart from the form, because `useKeptForm` writes whatever is in the form to storage. Somebody
  // who goes on with a found form types the passwords again.
  const [passwords, setPasswords] = useState(noPasswords);
  const categories = useStoreCategories();
  // Undefined until the list has arrived, and also when a kept form names a category that is no
  // longer listed. The business step stays incomplete in either case.
  const category = categories.data?.find(({ id }) => id === form.categoryId);
  const tenants = useServingTenants(form.cityId);
  // The area step and the request both go by this list instead of `form.tenantIds`: where one
  // operator serves the city, `tenantIds` may be empty while `chosen` holds that one id.
  const chosen = tenantsChosen(form, tenants.data);

  return (
    <FormThenDocuments
      role="merchant"
      open={() =>
        submitMerchantRegistration(personOf(form, passwords), merchantDetails(form, chosen), {
          locale: language,
          clientRequestId,
        })
      }
      submit={(draft) => submitApplicationDraft('merchant', draft, language)}
      onSubmitted={forget}
      steps={[
        {
          title: text.personal,
          isComplete: isPersonComplete(form, passwords),
          content: (
            <FoundFormQuestion found={found}>
              <RegistrationSection>
                <PersonFields person={form} onChange={change} passwords={passwords} onChangePasswords={setPasswords} />
              </RegistrationSection>
            </FoundFormQuestion>
          ),
        },
        {
          title: text.business,
          isComplete: isBusinessComplete(form, category),
          content: <BusinessStep form={form} change={change} categories={categories} category={category} />,
        },
        {
          title: text.coverage,
          isComplete: form.countryId !== '' && form.cityId !== '' && isFilled(form.street) && chosen.length > 0,
          content: <AreaStep form={form} change={change} tenants={tenants} />,
        },
        { title: text.review, isComplete: true, content: <ReviewStep form={form} category={category} /> },
      ]}
    />
  );
}
