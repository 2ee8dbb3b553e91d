/*
 * Carries out the steps of a review on the shared world and works out which step the sandbox's own
 * reviewer takes next, and when. A step adds to the application's history or changes its documents
 * or requests, and renews updatedAt, which both the version check of the routes and the timing in
 * reviewsDue depend on. Approval also activates the account and hands over to the entry of
 * createPartner for the application's type. The exported steps do not check whether the
 * application is still pending: the routes and reviewsDue do that before calling them.
 */
import type { ApplicationDocument } from '../../src/accounts/applications/documents.ts';
import { type MarkupSelection, markupOf } from '../checkout/pricing.ts';
import { invite } from '../driver/memberships.ts';
import { type Due, MINUTE } from '../server/clock.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import type { Account } from './accounts.ts';
import { type Application, isUnderReview } from './applications.ts';
import { placeOf } from './directory.ts';
import { agreeOnFee, createStore } from './merchantEditor.routes.ts';
import { defaultTerms } from './network.routes.ts';
import type { Driver } from './people.ts';
import { createRelationships } from './relationships.routes.ts';

/** The steps of a review. They are taken by a user of the app, by a journey, or by the sandbox's own reviewer. */

export function startReview(world: World, application: Application): void {
  // The status stays PENDING; isUnderReview recognises the stage by this being the last history
  // entry.
  note(world, application, 'UNDER_REVIEW');
}

export function judgeDocument(
  { clock }: World,
  application: Application,
  document: ApplicationDocument,
  reviewStatus: 'ACCEPTED' | 'REPLACEMENT_REQUESTED',
  reviewComment: string | null = null,
): void {
  // Changes the document in place, so it must be the object held by the application, not a copy. A
  // comment from an earlier judgement is overwritten, with null if there is no new one.
  Object.assign(document, { reviewStatus, reviewComment, reviewedAt: clock.text() });
  application.updatedAt = clock.version(application.updatedAt);
}

export function askForDocument({ clock }: World, application: Application, type: string, comment: string): void {
  // While a request is OPEN, approvalReady is false. addDocument fulfils it when a document with
  // exactly this type arrives.
  application.requests.push({ type, comment, status: 'OPEN', requestedAt: clock.text() });
  application.updatedAt = clock.version(application.updatedAt);
}

export function reject(world: World, application: Application, reason: string): void {
  note(world, application, 'REJECTED', reason);
  application.status = 'REJECTED';
  // The decision is kept twice, on the application and on its account, and both have to change
  // together.
  accountOf(world, application).approvalStatus = 'REJECTED';
}

/** Activates the account and creates the driver, store or operator that it belongs to. */
export function approve(world: World, application: Application, agreed?: Agreed): void {
  // Documents are not checked here. The route tests approvalReady first, and nextStep accepts the
  // current documents just before it calls this.
  note(world, application, 'APPROVED');
  application.status = 'APPROVED';
  const account = accountOf(world, application);
  Object.assign(account, { isActive: true, approvalStatus: 'APPROVED', isApplicant: undefined });
  // Null for an operator's application, whose account gets the id of its newly created tenant in
  // createPartner instead.
  if (application.tenantId) account.tenantId = application.tenantId;
  const { cityId, street } = application.details;
  account.address = { cityId, street, details: '', updatedAt: world.clock.text() };
  createPartner[application.type](world, account, application, agreed);
}

/** Terms that the operator sets for a new store or a new driver. */
type Agreed = {
  store?: { markupSelection: MarkupSelection; deliveryRate: { type: 'NONE' | 'PERCENT' | 'FIXED'; value: number } };
  driver?: Driver['terms'];
};

const createPartner = {
  DRIVER_APPLICATION({ drivers }, account, { details, tenantId }, agreed) {
    // Derived from the account's id, so account 7 gets driver-7, and the account points back
    // through driverId.
    const id = `driver-${account.id}`;
    const { name, phone } = account;
    account.driverId = id;
    drivers.push({
      id,
      name,
      phone,
      tenantId: tenantId ?? '',
      vehicle: details.vehicle_type ?? 'MOTORBIKE',
      isOnline: false,
      position: null,
      seenAt: null,
      terms: agreed?.driver,
    });
  },

  MERCHANT_APPLICATION(world, account, { details, tenantId }, agreed) {
    // Defaults apply to undefined alone: a store without a business name takes the account's name,
    // but an empty one would stay empty.
    const { businessName: name = account.name, storeCategoryId = '', tenantIds = [], codEnabled } = details;
    const { ownDrivers = [], driverSettlement } = details;
    const store = createStore(
      { name, description: '', phone: account.phone, address: details.street, storeCategoryId, zoneIds: [] },
      tenantId ?? '',
      world.stores,
    );
    store.isListed = true;
    // Skipped when the sandbox's own reviewer approves, as it passes no terms. The store then
    // keeps what createStore gave it.
    if (agreed?.store) {
      const { type, value } = agreed.store.deliveryRate;
      store.codEnabled = codEnabled;
      store.terms = { ...defaultTerms, version: world.clock.version(null) };
      store.markup = markupOf(agreed.store.markupSelection);
      // A fee has no type NONE here, so it becomes a fixed fee of 0 and the value sent with it is
      // dropped. PERCENT with 10 passes unchanged.
      agreeOnFee(store, type === 'NONE' ? { type: 'FIXED', value: 0 } : { type, value });
    }
    // The store joins the world before the drivers are invited, since invite receives just its id.
    world.stores.push(store);
    account.merchantId = store.id;
    if (driverSettlement) store.driverSettlement = driverSettlement;
    for (const driver of ownDrivers) invite(world, store.id, driver, { mode: null, language: account.locale });
    world.relationships.push(...createRelationships([store]));
    // The reviewing operator has agreed by approving, so the others are asked. With tenantIds t1,
    // t2 and t3 and a review by t1, pending requests go to t2 and t3.
    world.relationshipRequests.push(
      ...tenantIds
        .filter((id) => id !== tenantId)
        .map((id) => ({
          id: `link-request-${crypto.randomUUID()}`,
          storeId: store.id,
          tenantId: id,
          status: 'PENDING' as const,
          createdAt: world.clock.text(),
          reviewedAt: null,
          rejectionReason: null,
          previousRequestId: null,
        })),
    );
  },

  TENANT_APPLICATION(world, account, { details }) {
    const { businessName = account.name } = details;
    const id = `tenant-${account.id}`;
    account.tenantId = id;
    // The applicant gives one name, which serves for both languages.
    world.tenants.push({ id, name: words(businessName, businessName), cityId: placeOf(details.cityId)?.cityId });
    // A new operator starts with a copy of the settings of the operator before it.
    copyNewestSettings(world.operatorSettings, id);
    copyNewestSettings(world.pricingSettings, id);
  },
} satisfies Record<
  Application['type'],
  (world: World, account: Account, application: Application, agreed?: Agreed) => void
>;

function copyNewestSettings<Settings>(settings: Map<string, Settings>, id: string): void {
  // A Map keeps insertion order, so the last value belongs to the operator added last; changing an
  // existing entry does not move it. The deep clone keeps later edits of one operator from
  // reaching the other. An empty map is left as it is.
  const newest = [...settings.values()].at(-1);
  if (newest) settings.set(id, structuredClone(newest));
}

function note(
  { clock }: World,
  application: Application,
  status: 'UNDER_REVIEW' | 'APPROVED' | 'REJECTED',
  reason?: string,
) {
  // Entries must be appended in order, because isUnderReview looks at the last one.
  application.history.push({ status, at: clock.text(), reason });
  application.updatedAt = clock.version(application.updatedAt);
}

function accountOf({ accounts }: World, { accountId }: Application): Account {
  const account = accounts.find(({ id }) => id === accountId);
  if (!account) throw new Error('An application belongs to somebody.');
  return account;
}

const blurred = words('الصورة غير واضحة. أرسل صورة أوضح.', 'The picture is blurred. Please send a clearer one.');

/** Time that the sandbox's own reviewer takes for each step. */
const STEP_TIME = 5 * MINUTE;

/**
 * Steps of the sandbox's own reviewer, which acts as long as no administrator or manager of the operator is signed in.
 */
export function reviewsDue(world: World): Due[] {
  return world.applications.flatMap((application) => {
    const { awakeSince, updatedAt, status } = application;
    // Compared with undefined because a time of 0 would be falsy. Drafts, decided applications and
    // samples that nobody has opened yield no step.
    if (status !== 'PENDING' || awakeSince === undefined || isReviewedByPerson(application, world)) return [];
    const act = nextStep(world, application);
    // Counts from the later of waking and the last change, so an old sample is not handled the
    // moment it is opened. Awake at 12:00 and changed at 12:03, the step is due at 12:08 with pace
    // 1 and at 12:04 with pace 5.
    return act ? { at: Math.max(awakeSince, Date.parse(updatedAt)) + STEP_TIME / world.pace, act } : [];
  });
}

/**
 * Next step of the sandbox's own reviewer, who asks each first-time applicant for one better document. None while the
 * applicant has to act.
 */
function nextStep(world: World, application: Application): (() => void) | undefined {
  if (!isUnderReview(application)) return () => startReview(world, application);
  const { documents, requests } = application;
  const current = documents.filter(({ status }) => status === 'READY');
  const waits =
    current.some(({ reviewStatus }) => reviewStatus === 'REPLACEMENT_REQUESTED') ||
    requests.some(({ status }) => status === 'OPEN');
  if (waits) return undefined;
  const [first] = current;
  // No document replaces another yet, so the first one is sent back. Once the applicant uploads a
  // new one, its replacesDocumentId is set, this test fails and the next step approves. A
  // replacement made while drafting has the same effect.
  if (first && documents.every(({ replacesDocumentId }) => !replacesDocumentId)) {
    const comment = blurred[accountOf(world, application).locale];
    return () => judgeDocument(world, application, first, 'REPLACEMENT_REQUESTED', comment);
  }
  // Acceptance and approval form one step, so nothing can come between them. Approval ends the
  // PENDING status, and with it the steps from reviewsDue.
  return () => {
    for (const document of current) judgeDocument(world, application, document, 'ACCEPTED');
    approve(world, application);
  };
}

function isReviewedByPerson({ tenantId }: Application, { accounts, sessions }: World): boolean {
  // One signed-in administrator or manager of the operator is enough to hold the automatic steps
  // back; a session of another role is not.
  return accounts.some(
    (account) =>
      account.tenantId === tenantId &&
      ['TENANT_ADMIN', 'TENANT_MANAGER'].includes(account.role) &&
      sessions.some(({ accountId }) => accountId === account.id),
  );
}
