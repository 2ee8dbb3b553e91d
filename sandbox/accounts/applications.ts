import { type ApplicationType, applicantTypes } from '../../src/accounts/applications/applicantTypes.ts';
import type { ApplicationDocument, DocumentSummary } from '../../src/accounts/applications/documents.ts';
import type { Store } from '../catalogue/stores.ts';
import type { Membership } from '../driver/memberships.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';
import type { Account } from './accounts.ts';
import { CITY_ID } from './areas.ts';
import { TENANT } from './tenant.ts';

/** The applicant's details, under the field names that the review screens read. */
export type Details = {
  applicantName: string;
  email: string;
  phone: string;
  cityId: string;
  /** Name of the zone, either chosen from a list or typed. */
  zoneName?: string;
  street: string;
  requestedEmploymentType?: 'EMPLOYED' | 'CONTRACTOR';
  vehicle_type?: 'CAR' | 'MOTORBIKE' | 'VAN' | 'BICYCLE' | 'SCOOTER';
  vehicle_plate_number?: string;
  driving_license_number?: string;
  businessName?: string;
  ownerFirstName?: string;
  ownerLastName?: string;
  vatNumber?: string;
  storeCategoryId?: string;
  codEnabled?: boolean;
  /** The store's own drivers, who are invited once it is approved. */
  ownDrivers?: Pick<Membership, 'name' | 'phone' | 'email'>[] | undefined;
  driverSettlement?: Store['driverSettlement'] | undefined;
  /** Ids of the operators that a store wants to work with. The first one reviews the application. */
  tenantIds?: string[];
};

type ReviewStep = { status: 'SUBMITTED' | 'UNDER_REVIEW' | 'APPROVED' | 'REJECTED'; at: string; reason?: string };
type DocumentRequest = DocumentSummary['requests'][number] & { requestedAt: string; documentId?: string };

export type Application = {
  id: string;
  type: ApplicationType;
  accountId: string;
  /** Id of the reviewing operator. Null for the application of an operator, which the platform reviews. */
  tenantId: string | null;
  status: 'DRAFT' | 'PENDING' | 'APPROVED' | 'REJECTED';
  updatedAt: string;
  /** Lets a visitor without a session fill in the draft. Null once the draft is submitted. */
  token: string | null;
  details: Details;
  documents: ApplicationDocument[];
  requests: DocumentRequest[];
  history: ReviewStep[];
  /**
   * Time from which the sandbox's own reviewer takes steps: the submission, or the applicant's first visit. Undefined
   * for sample applications that nobody has opened, so that an operator has some to review.
   */
  awakeSince?: number;
};

const documentsNeeded: Record<ApplicationType, readonly string[]> = {
  DRIVER_APPLICATION: ['LICENSE', 'ID'],
  MERCHANT_APPLICATION: ['BUSINESS_REGISTRATION', 'OWNER_ID'],
  TENANT_APPLICATION: ['COMPANY_REGISTRATION', 'REPRESENTATIVE_ID'],
};

function requiredTypes({ type, details }: Application): string[] {
  const hasPlate = ['CAR', 'MOTORBIKE', 'VAN'].includes(details.vehicle_type ?? '');
  return [...documentsNeeded[type], ...(hasPlate ? ['PLATE'] : [])];
}

export const currentDocument = ({ documents }: Application, type: string) =>
  documents.find((document) => document.type === type && document.status === 'READY');

export function summaryOf(application: Application): DocumentSummary {
  const required = requiredTypes(application);
  const isAccepted = (type: string) => currentDocument(application, type)?.reviewStatus === 'ACCEPTED';
  return {
    requiredTypes: required,
    missingTypes: required.filter((type) => !currentDocument(application, type)),
    pendingReviewTypes: application.documents
      .filter(({ status, reviewStatus }) => status === 'READY' && reviewStatus === 'PENDING')
      .map(({ type }) => type),
    approvalReady: required.every(isAccepted) && application.requests.every(({ status }) => status === 'FULFILLED'),
    requests: application.requests,
    documents: application.documents,
  };
}

export function isUnderReview({ history }: Application): boolean {
  return history.at(-1)?.status === 'UNDER_REVIEW';
}

/**
 * Whether the application accepts a document of this type. After the submission, only what was requested is accepted.
 */
export function takesDocument(application: Application, type: string): boolean {
  const isWanted =
    application.requests.some((request) => request.type === type && request.status === 'OPEN') ||
    currentDocument(application, type)?.reviewStatus === 'REPLACEMENT_REQUESTED';
  return application.status === 'DRAFT' || (application.status === 'PENDING' && isWanted);
}

type NewFile = Pick<ApplicationDocument, 'fileName' | 'mimeType' | 'sizeBytes'>;

/** Adds a document. It replaces the current one of its type and fulfils the requests for it. */
export function addDocument(application: Application, type: string, file: NewFile, at: string): ApplicationDocument {
  const replaced = currentDocument(application, type);
  if (replaced) Object.assign(replaced, { status: 'REPLACED', downloadUrl: null });
  const id = crypto.randomUUID();
  const document: ApplicationDocument = {
    id,
    type,
    ...file,
    uploadedAt: at,
    status: 'READY',
    downloadUrl: `/api/documents/${id}`,
    reviewStatus: 'PENDING',
    reviewComment: null,
    reviewedAt: null,
    replacesDocumentId: replaced?.id ?? null,
  };
  application.documents.push(document);
  for (const request of application.requests) {
    if (request.type === type) Object.assign(request, { status: 'FULFILLED', documentId: id });
  }
  return document;
}

/** The latest application of an account. */
export function applicationOf({ applications }: World, accountId: string): Application | undefined {
  return applications.findLast((application) => application.accountId === accountId);
}

export function newDraft(account: Account, type: ApplicationType, details: Details, at: string): Application {
  return {
    id: crypto.randomUUID(),
    type,
    accountId: account.id,
    tenantId: null,
    status: 'DRAFT',
    updatedAt: at,
    token: crypto.randomUUID(),
    details,
    documents: [],
    requests: [],
    history: [],
  };
}

const scan = { mimeType: 'application/pdf', sizeBytes: 184_320 };

/** The sample applications, each at another stage. */
export function createApplications(accounts: Account[], now: number): Application[] {
  const at = timeText(now - 90 * MINUTE);
  return accounts.flatMap((account) => {
    if (!account.isApplicant || account.approvalStatus === 'APPROVED') return [];
    const { approvalStatus: status } = account;
    const isDriver = account.role === 'DRIVER';
    const type = applicantTypes[isDriver ? 'driver' : 'merchant'];
    const common = { applicantName: account.name, email: account.email, phone: account.phone, cityId: CITY_ID };
    const application: Application = {
      ...newDraft(account, type, { ...common, street: 'شارع بغداد', ...(isDriver ? driver : store) }, at),
      tenantId: TENANT.id,
      token: null,
      status,
      history: [{ status: 'SUBMITTED', at }],
    };
    for (const needed of requiredTypes(application)) {
      addDocument(application, needed, { ...scan, fileName: `${needed.toLowerCase()}.pdf` }, at);
    }
    const [first] = application.documents;
    if (status === 'REJECTED') {
      const reason = 'الصور غير واضحة، والاسم لا يطابق الوثائق.';
      application.history.push({ status: 'REJECTED', at, reason });
    } else if (isDriver && first) {
      application.history.push({ status: 'UNDER_REVIEW', at });
      Object.assign(first, {
        reviewStatus: 'REPLACEMENT_REQUESTED',
        reviewComment: 'الصورة غير واضحة.',
        reviewedAt: at,
      });
    }
    return application;
  });
}

const driver: Partial<Details> = {
  zoneName: 'المزة',
  requestedEmploymentType: 'CONTRACTOR',
  vehicle_type: 'MOTORBIKE',
  vehicle_plate_number: '482915',
  driving_license_number: 'DM-77120',
};
const store: Partial<Details> = { businessName: 'حلويات الشام', storeCategoryId: 'bakery', codEnabled: true };
