/*
 * Checks the rules for an applicant's documents and the schemas that read applications. One
 * made-up application holds a document type for each case, and the tests change only its status.
 * What they expect therefore depends on the exact mix of requests and files in it.
 */
import {
  applicantDocumentTypes,
  applicationStartSchema,
  canUploadApplicantDocument,
  type OwnApplication,
} from './applications';
import type { ApplicationDocument } from './documents';
import { tenantApplicationDetailSchema } from './tenantApplicationDetail';

/**
 * A current file that waits for its review, unless `changes` say otherwise. The random id keeps
 * two files of one type apart.
 */
const file = (type: string, changes: Partial<ApplicationDocument> = {}): ApplicationDocument => ({
  id: crypto.randomUUID(),
  type,
  fileName: 'scan.pdf',
  mimeType: 'application/pdf',
  sizeBytes: 1,
  uploadedAt: '2026-01-01T08:00:00Z',
  status: 'READY',
  reviewStatus: 'PENDING',
  reviewComment: null,
  reviewedAt: null,
  replacesDocumentId: null,
  downloadUrl: null,
  ...changes,
});

const application = (status: OwnApplication['status']): OwnApplication => ({
  id: 'a',
  type: 'DRIVER_APPLICATION',
  status,
  applicantName: 'Karam',
  rejectionReason: null,
  documents: {
    requiredTypes: ['LICENSE', 'ID', 'PLATE'],
    missingTypes: [],
    pendingReviewTypes: [],
    approvalReady: false,
    requests: [
      { type: 'INSURANCE', comment: 'Your insurance, please', status: 'OPEN' },
      { type: 'PLATE', comment: 'The back, too', status: 'FULFILLED' },
    ],
    documents: [
      file('LICENSE', { reviewStatus: 'REPLACEMENT_REQUESTED' }),
      file('ID', { status: 'REPLACED', reviewStatus: 'REPLACEMENT_REQUESTED' }),
      file('ID', { reviewStatus: 'ACCEPTED' }),
      file('PHOTO', { reviewStatus: 'ACCEPTED' }),
      file('PHOTO', { reviewStatus: 'REPLACEMENT_REQUESTED' }),
    ],
  },
});

// PLATE is both required and requested, ID and PHOTO have two files each, yet each is listed once,
// where it first occurs.
test('every document has one place, the needed ones first', () => {
  expect(applicantDocumentTypes(application('PENDING'))).toEqual(['LICENSE', 'ID', 'PLATE', 'INSURANCE', 'PHOTO']);
});

// While PENDING, LICENSE is taken because its current file is to be replaced, INSURANCE because
// its request is open, and PHOTO because one of its two current files is to be replaced. ID is
// not: its unwanted file is already replaced and the current one accepted. The request for PLATE
// is fulfilled.
test.each([
  ['DRAFT', ['LICENSE', 'ID', 'PLATE', 'INSURANCE', 'PHOTO']],
  ['PENDING', ['LICENSE', 'INSURANCE', 'PHOTO']],
  ['APPROVED', []],
  ['REJECTED', []],
] as const)('an application that is %s takes %j', (status, taken) => {
  const own = application(status);
  expect(applicantDocumentTypes(own).filter((type) => canUploadApplicantDocument(own, type))).toEqual(taken);
});

// A draft needs a token of at least 20 characters, so 19 fail. A null token counts as none, which
// only a pending application can do without.
test.each([
  ['DRAFT', undefined, false],
  ['DRAFT', 'a'.repeat(19), false],
  ['DRAFT', 'a'.repeat(20), true],
  ['DRAFT', null, false],
  ['PENDING', undefined, true],
  ['PENDING', null, true],
])('an application that is %s with the token %s can be gone on with: %s', (status, registrationToken, isUsable) => {
  const answer = { success: true, applicationId: 'a', status, registrationToken };
  expect(applicationStartSchema.safeParse(answer).success).toBe(isUsable);
});

// A `reviewHistory` of null is read as an empty list, so that callers can go through it without
// asking.
test('an operator can open an application of which the server knows little', () => {
  const at = '2026-01-01T08:00:00Z';
  const known = { id: 'a', tenantId: 't', updatedAt: at, status: 'PENDING', tenantCurrency: 'SYP' };
  const empty = { ...known, applicationDocuments: application('PENDING').documents, reviewStage: null, zipCodes: null };
  const historyOf = (reviewHistory: object[] | null) =>
    tenantApplicationDetailSchema.parse({ ...empty, reviewHistory }).reviewHistory;
  expect(historyOf(null)).toEqual([]);
  expect(historyOf([{ status: 'SUBMITTED', at, reason: null }])).toHaveLength(1);
});
