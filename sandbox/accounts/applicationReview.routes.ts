/*
 * Serves an operator's review of driver and store applications: a paged list with counts, one
 * application in full, and the steps that start, approve or reject a review or judge a document.
 * Applications are looked up within the operator's own tenant, and drafts stay hidden. Starting,
 * approving and rejecting pass through findUndecided, which compares the version that the reviewer
 * read, while the document route checks the status and the document instead. The imported step
 * functions change the application object held in the world, so the answers are built after those
 * calls and show the new state.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { type ApplicationType, applicantTypes } from '../../src/accounts/applications/applicantTypes.ts';
import { markupSelection } from '../checkout/pricing.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf } from '../server/viewer.ts';
import { approve, askForDocument, judgeDocument, reject, startReview } from './applicationReview.ts';
import { type Application, currentDocument, isUnderReview, summaryOf } from './applications.ts';
import { placeOf } from './directory.ts';
import { pageOf } from './geography.routes.ts';

/**
 * Compared with updatedAt as an exact string, so a client has to send back the text it received,
 * not a reformatted time.
 */
const version = z.object({ expectedUpdatedAt: z.string() });
/**
 * Trimming comes before the length checks: a comment of blanks becomes empty and is refused, and
 * the 1000 characters are counted without outer blanks.
 */
const comment = z.string().trim().min(1).max(1000);
/**
 * The intersection adds the application's type and id to whichever variant the action selects.
 * ACCEPT may come without a comment, the two requests may not.
 */
const documentReview = z.intersection(
  z.object({ applicationType: z.enum(applicantTypes), applicationId: z.string() }),
  z.discriminatedUnion('action', [
    z.object({ action: z.literal('ACCEPT'), documentId: z.guid(), comment: z.string().trim().max(1000).optional() }),
    z.object({ action: z.literal('REQUEST_REPLACEMENT'), documentId: z.guid(), comment }),
    z.object({ action: z.literal('REQUEST_ADDITIONAL'), documentType: z.string().trim().min(1).max(128), comment }),
  ]),
);

const amount = { value: z.number().nonnegative(), currency: z.literal('SYP') };
const driverTerms = z.object({
  employmentType: z.enum(['EMPLOYED', 'CONTRACTOR']),
  payoutRule: z.object({ type: z.enum(['PERCENT', 'FIXED']), ...amount }),
});
/**
 * Value and currency are required with NONE too, for example NONE with value 0 and SYP.
 */
const storeTerms = z.object({
  markupSelection,
  deliveryRate: z.object({ type: z.enum(['NONE', 'PERCENT', 'FIXED']), ...amount }),
});

/** Routes with which an operator reviews the applications of drivers and stores. */
export const applicationReview = new Hono<SandboxEnv>()
  .get('/api/tenant/:kind{(merchant|driver)-applications}', (c) => c.json(pageOfApplications(c)))
  .get('/api/tenant/:kind{(merchant|driver)-applications}/:id', (c) => c.json(detailOf(c, findApplication(c))))
  .post('/api/tenant/:kind{(merchant|driver)-applications}/:id/review', async (c) => {
    const application = await findUndecided(c);
    startReview(c.var.world, application);
    // startReview has set a new updatedAt, so this answer carries the version that the reviewer
    // must send with the next decision.
    return c.json(detailOf(c, application));
  })
  .post('/api/tenant/:kind{(merchant|driver)-applications}/:id/approve', async (c) => {
    const application = await findUndecided(c);
    // Checked before the terms are read, so an open request or an unaccepted required document
    // gives 422 whatever terms were sent.
    if (!summaryOf(application).approvalReady) refuse(422, 'A document is not accepted yet.', 'DOCUMENTS_REQUIRED');
    const isDriver = application.type === 'DRIVER_APPLICATION';
    // The same body is read a second time: findUndecided took the version from it, this takes the
    // terms. They go under the key that createPartner reads for this type of application.
    const agreed = isDriver ? { driver: await readBody(c, driverTerms) } : { store: await readBody(c, storeTerms) };
    approve(c.var.world, application, agreed);
    return c.json(decisionOn(application));
  })
  .post('/api/tenant/:kind{(merchant|driver)-applications}/:id/reject', async (c) => {
    const application = await findUndecided(c);
    const { reason } = await readBody(c, z.object({ reason: comment }));
    reject(c.var.world, application, reason);
    return c.json(decisionOn(application));
  })

  .post('/api/applications/documents/review', async (c) => {
    const { world } = c.var;
    const { applicationType, applicationId, ...action } = await readBody(c, documentReview);
    const application = requireOwn(c, applicationType, applicationId);
    if (application.status !== 'PENDING') refuse(409, 'The application has been decided.');
    if (action.action === 'REQUEST_ADDITIONAL') {
      askForDocument(world, application, action.documentType, action.comment);
      return c.json(summaryOf(application));
    }
    const document = application.documents.find(({ id }) => id === action.documentId);
    // A replaced document stays in the list, so finding its id is not enough: it must still be the
    // READY one of its type. If licence A was replaced by B, judging A gives 409. An unknown id
    // gets the same answer.
    if (!document || currentDocument(application, document.type) !== document) {
      return refuse(409, 'The document has been replaced.');
    }
    const outcome = action.action === 'ACCEPT' ? 'ACCEPTED' : 'REPLACEMENT_REQUESTED';
    // A missing comment arrives as undefined, for which judgeDocument stores null.
    judgeDocument(world, application, document, outcome, action.comment);
    return c.json(summaryOf(application));
  });

/**
 * The route pattern admits two values of kind, so whatever is not driver-applications is
 * merchant-applications.
 */
const typeOf = (c: Context<SandboxEnv>): ApplicationType =>
  c.req.param('kind') === 'driver-applications' ? 'DRIVER_APPLICATION' : 'MERCHANT_APPLICATION';

/** The applications of one type that the operator can see. A draft is visible to its applicant only. */
function applicationsTo(c: Context<SandboxEnv>, type: ApplicationType): Application[] {
  const tenantId = tenantIdOf(c);
  return c.var.world.applications.filter(
    (application) => application.type === type && application.tenantId === tenantId && application.status !== 'DRAFT',
  );
}

function findApplication(c: Context<SandboxEnv>): Application {
  // An application of another operator, of the other type or still in draft has been filtered out,
  // so it gets the same 404 as an unknown id.
  const application = applicationsTo(c, typeOf(c)).find(({ id }) => id === c.req.param('id'));
  return application ?? refuse(404, 'There is no such application.');
}

function requireOwn(c: Context<SandboxEnv>, type: ApplicationType, id: string): Application {
  // Called for its refusal; the tenant id it returns is not needed, because applicationsTo finds
  // it again.
  requireReviewer(c);
  return applicationsTo(c, type).find((one) => one.id === id) ?? refuse(404, 'There is no such application.');
}

/** Dispatchers may manage drivers but not decide on applications, so a right that they lack is required. */
const requireReviewer = (c: Context<SandboxEnv>) => tenantIdOf(c, 'manage:merchants');

/** The application, if it is still pending and has not changed since the reviewer read it. Refuses otherwise. */
async function findUndecided(c: Context<SandboxEnv>): Promise<Application> {
  requireReviewer(c);
  const application = findApplication(c);
  const { expectedUpdatedAt } = await readBody(c, version);
  // If two reviewers read the same version, the first step changes updatedAt and the second
  // reviewer gets 409 instead of deciding on something they have not seen.
  if (application.status !== 'PENDING' || application.updatedAt !== expectedUpdatedAt) {
    refuse(409, 'The application has changed.');
  }
  return application;
}

function decisionOn({ id, status, updatedAt }: Application) {
  return { success: true, applicationId: id, status, updatedAt };
}

function stageOf(application: Application) {
  // A decided application shows its status as its stage. A pending one is split by its last
  // history entry: SUBMITTED gives NEW, UNDER_REVIEW gives UNDER_REVIEW.
  if (application.status !== 'PENDING') return application.status;
  return isUnderReview(application) ? 'UNDER_REVIEW' : 'NEW';
}

function recordOf(c: Context<SandboxEnv>, application: Application) {
  const { id, status, details } = application;
  const { language } = viewerOf(c);
  const place = placeOf(details.cityId);
  const cityName = place?.name[language];
  // The details are spread first, so the fields named after them win over a detail of the same
  // name.
  return {
    ...details,
    id,
    status,
    reviewStage: stageOf(application),
    cityName,
    applicantEmail: details.email,
    ownerEmail: details.email,
    fullAddress: [details.street, cityName].join(language === 'ar' ? '، ' : ', '),
  };
}

function detailOf(c: Context<SandboxEnv>, application: Application) {
  const { tenantId, updatedAt, history } = application;
  // Searches from the end, so the latest start counts, and it is still found after a decision has
  // been added behind it. Without a start the date is null.
  const started = history.findLast(({ status }) => status === 'UNDER_REVIEW');
  const record = {
    ...recordOf(c, application),
    tenantId,
    updatedAt,
    tenantCurrency: 'SYP',
    zipCodes: [],
    reviewStartedAt: started?.at ?? null,
    reviewHistory: history,
    applicationDocuments: summaryOf(application),
  };
  // Notifications about an application read the same record under `application`.
  return { ...record, application: record };
}

function pageOfApplications(c: Context<SandboxEnv>) {
  const all = applicationsTo(c, typeOf(c));
  // Matches status or stage, because PENDING is a status while NEW and UNDER_REVIEW are stages.
  // With three pending applications, one of them under review, NEW is 2, UNDER_REVIEW 1 and
  // PENDING 3.
  const countOf = (stage: string) => all.filter((one) => one.status === stage || stageOf(one) === stage).length;
  const stage = c.req.query('stage');
  const found = all.filter((application) => !stage || stageOf(application) === stage);
  const { items, ...page } = pageOf(c, found, (application) => recordOf(c, application));
  // The counts come from the unfiltered list, so choosing a stage does not change them. An empty
  // result still has one page; a total of 21 with a page size of 10 gives 3.
  return {
    items,
    counts: {
      NEW: countOf('NEW'),
      UNDER_REVIEW: countOf('UNDER_REVIEW'),
      PENDING: countOf('PENDING'),
      APPROVED: countOf('APPROVED'),
      REJECTED: countOf('REJECTED'),
    },
    pagination: { ...page, totalPages: Math.max(1, Math.ceil(page.total / page.pageSize)) },
  };
}
