/*
 * Lists the applications of merchants or drivers, one stage and one page at a time. The stage and
 * page held in state decide what useTenantApplications reads, and its answer in turn feeds the
 * rows, the counts on the chips and the pager. Some answers also move the place: the first may
 * open another stage, and a page that has ceased to exist gives way to the last one. These
 * corrections set state during render, so each has a condition that its own update makes false.
 */
import { useState } from 'react';
import type { ReviewedType } from '@/accounts/applications/review.api';
import { Chip } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Pager } from '@/ui/controls/Pager';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { vehicleLabel } from '@/ui/locale/vehicleLabel';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { RecordCard } from '../kit/RecordCard';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { type ApplicationStage, applicationStages, type TenantApplication } from './applications';
import { useTenantApplications } from './applications.queries';
import { applicationStageLabel, requestCopy, stageBadge } from './review.copy';

export const TenantMerchantRequestsScreen = () => <Applications type="MERCHANT_APPLICATION" />;
export const TenantDriverRequestsScreen = () => <Applications type="DRIVER_APPLICATION" />;

/** The list of applications at one stage of the review. */
function Applications({ type }: { type: ReviewedType }) {
  const { language } = useI18n();
  const { menu, common } = tenantMobileCopy(language);
  // Undefined until the first answer has come or the user has chosen a stage, which tells an
  // untouched list from a deliberate choice of NEW.
  const [place, setPlace] = useState<{ stage: ApplicationStage; page: number }>();
  const { stage, page } = place ?? { stage: 'NEW', page: 1 };
  const list = useTenantApplications(type, stage, page);
  const { data } = list;
  const isOfDrivers = type === 'DRIVER_APPLICATION';
  const icon = isOfDrivers ? 'bicycle-outline' : 'storefront-outline';

  // Every answer contains the counts of all stages. They stay on view while another stage is being read.
  const [counts, setCounts] = useState(data?.counts);
  // Compares the objects by identity, so one update per answer is enough. While data is undefined,
  // the earlier counts remain.
  if (data && data.counts !== counts) setCounts(data.counts);
  // The badge that leads here also counts applications that somebody has begun to review, so the list opens there if no
  // other waits.
  if (data && !place) {
    // With no rows under NEW and a PENDING count of 3, those three must have been begun, so
    // UNDER_REVIEW opens. With a count of 0 the list stays at NEW. Since place is set either way,
    // the list does not jump again when NEW runs empty later.
    const isBegun = data.items.length === 0 && data.counts.PENDING > 0;
    setPlace({ stage: isBegun ? 'UNDER_REVIEW' : 'NEW', page: 1 });
  }
  // When the last application of a page has been decided, the page no longer exists, so show the one before it.
  const lastPage = data?.pagination.totalPages ?? page;
  // On page 3 of a list that has shrunk to 2 pages, this reads page 2 instead.
  if (page > lastPage) setPlace({ stage, page: lastPage });

  return (
    <ListPage
      title={isOfDrivers ? menu.driverRequests : menu.merchantRequests}
      read={list}
      failure={{ title: common.error, body: errorText(list.error, language) }}
      loading={<EmptyState icon={icon} title={common.loading} />}
      empty={<EmptyState icon={icon} title={requestCopy[language].noneAtStage} />}
      rows={data?.items}
      keyOf={({ id }) => id}
      renderRow={(application) =>
        isOfDrivers ? <DriverCard application={application} /> : <StoreCard application={application} />
      }
      head={
        <TenantFilterGroup>
          {applicationStages.map((one) => {
            // Undefined before the first answer, when the chip shows its label alone. A count of 0
            // is still shown, because the label tests for undefined and not for a falsy value.
            const count = counts?.[one];
            const label = applicationStageLabel[language][one];
            return (
              <Chip
                key={one}
                label={count === undefined ? label : `${label} · ${formatCount(count, language)}`}
                selected={one === stage}
                onPress={() => setPlace({ stage: one, page: 1 })}
              />
            );
          })}
        </TenantFilterGroup>
      }
      foot={
        data &&
        lastPage > 1 && (
          <Pager
            page={page}
            total={lastPage}
            pageSize={1}
            position={localeValue(`${page} / ${lastPage}`, language)}
            onPage={(next) => setPlace({ stage, page: next })}
          />
        )
      }
    />
  );
}

type CardProps = { application: TenantApplication };

function DriverCard({ application }: CardProps) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  // These fields may be empty strings as well as missing, and the fallbacks with || treat both
  // alike. An applicant without a name is titled by email, and the contact line prefers email to
  // phone.
  const { id, applicantName, email, phone, vehicle_type: vehicle } = application;
  return (
    <RecordCard
      title={applicantName || email || notAvailable}
      contact={localeValue(email || phone || notAvailable, language)}
      badges={[stageBadge(application, language)]}
      lines={[`${requestCopy[language].vehicle}: ${vehicleLabel(vehicle, language, notAvailable)}`]}
      onPress={() => openScreen({ pathname: '/(tenant)/driver-requests/[id]', params: { id } })}
    />
  );
}

function StoreCard({ application }: CardProps) {
  const { language } = useI18n();
  const { notAvailable } = tenantMobileCopy(language).common;
  // The store's own details come before the applicant's: business name before applicant name,
  // owner email before applicant email, and then the phone. The line below the title shows the
  // city, or the full address if there is no city.
  const { id, businessName, applicantName, ownerEmail, applicantEmail, phone, cityName, fullAddress } = application;
  return (
    <RecordCard
      title={businessName || applicantName || notAvailable}
      contact={localeValue(ownerEmail || applicantEmail || phone || notAvailable, language)}
      badges={[stageBadge(application, language)]}
      lines={[cityName || fullAddress || notAvailable]}
      onPress={() => openScreen({ pathname: '/(tenant)/merchant-requests/[id]', params: { id } })}
    />
  );
}
