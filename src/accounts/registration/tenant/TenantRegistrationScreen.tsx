/*
 * Holds the state of a tenant's sign-up and hands it to FormThenDocuments as five steps, each with
 * its own test of completeness. Edits flow from the steps through `change` into the kept form, and
 * the next render derives everything else from it. `open` sends the person and the company,
 * `submit` sends the resulting draft, and after that the kept form is forgotten.
 */
import { useState } from 'react';
import { hasFailed } from '@/core/queryCache';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { useI18n } from '@/ui/language/I18nProvider';
import { submitApplicationDraft, submitTenantRegistration } from '../applicantSignUp.api';
import { FormThenDocuments } from '../draft/FormThenDocuments';
import { FoundFormQuestion } from '../form/FoundFormQuestion';
import { PersonFields } from '../form/PersonFields';
import { isFilled, isPersonComplete, noPasswords, personOf } from '../form/person';
import { useKeptForm } from '../form/useKeptForm';
import { useCities, useZones } from '../lists.queries';
import { AddressStep, CompanyStep, ReviewStep, ZonesStep } from './TenantSteps';
import { emptyTenantForm, tenantDetails } from './tenantForm';

export function TenantRegistrationScreen() {
  const { language } = useI18n();
  const text = registrationCopy(language);
  const { form: kept, clientRequestId, change, forget, found } = useKeptForm('tenant', emptyTenantForm);
  // This asks with the kept region, not the corrected one below, because the correction depends on
  // whether this very list contains the city.
  const cities = useCities(kept.countryId, kept.regionId);
  // The city may have been found in the national directory. The region is optional, and goes if the city lies elsewhere.
  const isElsewhere = kept.cityId !== '' && cities.data?.some(({ id }) => id === kept.cityId) === false;
  // The correction is made for each render and does not write to the kept form. While the list is
  // still loading, the test gives undefined rather than false, so the region stays until the city
  // is known to be missing from it.
  const form = isElsewhere ? { ...kept, regionId: '' } : kept;
  // Passwords live in the state of this component, apart from the kept form, and are gone when the
  // screen is closed.
  const [passwords, setPasswords] = useState(noPasswords);
  // One result serves the zones step, the review and the test of completeness, so the three cannot
  // disagree.
  const zones = useZones(form.cityId);

  // Completeness is worked out anew with each render, so a step can lose it again. With no zone
  // chosen, coverage is complete while the zones have failed to load, and incomplete once a list
  // with entries arrives.
  return (
    <FormThenDocuments
      role="tenant"
      open={() =>
        submitTenantRegistration(personOf(form, passwords), tenantDetails(form), { locale: language, clientRequestId })
      }
      submit={(draft) => submitApplicationDraft('tenant', draft, language)}
      onSubmitted={forget}
      steps={[
        {
          title: text.contact,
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
          isComplete: isFilled(form.companyName),
          content: <CompanyStep form={form} change={change} />,
        },
        {
          title: text.address,
          isComplete: form.countryId !== '' && form.cityId !== '' && isFilled(form.street),
          content: <AddressStep form={form} change={change} />,
        },
        {
          title: text.coverage,
          // An operator who asks for no zone asks for no work, unless the city has none or they cannot be read.
          isComplete: form.zoneIds.length > 0 || zones.data?.length === 0 || hasFailed(zones),
          content: <ZonesStep form={form} change={change} zones={zones} />,
        },
        { title: text.review, isComplete: true, content: <ReviewStep form={form} zones={zones} /> },
      ]}
    />
  );
}
