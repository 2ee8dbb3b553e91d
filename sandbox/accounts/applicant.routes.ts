/*
 * Shows an applicant the state of an application, takes its documents and hands out stored files.
 * Handlers first tie the request to a record in `world.applications`, by session or by
 * registration token, and go on only if that succeeds; the code after a `refuse` call relies on it
 * not returning. An upload puts the facts about a document into the application and its bytes into
 * `world.files`. Both reading routes go through `findFile`, which checks the caller's rights
 * before it looks up those bytes by URL.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { onePagePdf } from '../server/pdf.ts';
import { caller, findSession, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readDocument, type StoredFile } from '../server/uploads.ts';
import type { World } from '../server/world.ts';
import { mayOpen } from '../support/tickets.ts';
import type { Account } from './accounts.ts';
import { type Application, addDocument, applicationOf, newDraft, summaryOf, takesDocument } from './applications.ts';

/**
 * Extra form fields are dropped here, not refused, because this is a plain `z.object` and not a
 * strict one.
 */
const uploadFields = z.object({
  application_type: z.string(),
  application_id: z.string(),
  document_type: z.string().min(1).max(128),
  registration_token: z.string().optional(),
});

/** Routes of an applicant: the state of the application, its documents, and a new application after a rejection. */
export const applicant = new Hono<SandboxEnv>()
  .get('/api/applications/me', (c) => {
    const application = ownApplication(c);
    // The first read sets this time and later reads keep it. A submission sets it too.
    application.awakeSince ??= c.var.world.clock.now();
    const { id, type, status, details, history, updatedAt } = application;
    // The latest decision counts. With only a SUBMITTED step there is none, so `reviewedAt` and
    // `rejectionReason` are null.
    const decision = history.findLast((step) => step.status === 'APPROVED' || step.status === 'REJECTED');
    return c.json({
      id,
      type,
      status,
      applicantName: details.applicantName,
      applicantEmail: details.email,
      submittedAt: history[0]?.at ?? updatedAt,
      reviewedAt: decision?.at ?? null,
      rejectionReason: decision?.reason ?? null,
      documents: summaryOf(application),
    });
  })

  .post('/api/applications/reapply', async (c) => {
    const rejected = ownApplication(c);
    const { world } = c.var;
    const { applicationId } = await readBody(c, z.strictObject({ applicationId: z.string() }));
    // Refusing comes before any change, so a repeated or outdated request leaves the account and
    // the list as they were.
    if (applicationId !== rejected.id || rejected.status !== 'REJECTED') refuse(409, 'The application has changed.');
    const { account } = caller(c);
    // The details are copied because a driver's submission later writes into `details` in place,
    // which would otherwise alter the rejected application as well. That one stays in the list
    // beside the new draft.
    const draft = newDraft(account, rejected.type, { ...rejected.details }, world.clock.text());
    world.applications.push(draft);
    account.approvalStatus = 'PENDING';
    return c.json({ success: true, applicationId: draft.id, status: 'DRAFT', resumed: false });
  })

  .post('/api/applications/documents', async (c) => {
    const { world } = c.var;
    const { fields, file } = await readDocument(c);
    const { application_id: id, document_type: type, ...given } = fieldsOf(fields);
    const application = world.applications.find((one) => one.id === id) ?? refuse(404, 'There is no such application.');
    const isOwner = findSession(c)?.accountId === application.accountId;
    // Uploads before the first sign-in rely on this token. `submit` sets it to null, after which
    // only the session of the owner is accepted.
    const hasToken = application.token !== null && given.registration_token === application.token;
    if (!isOwner && !hasToken) refuse(403, 'This is the application of somebody else.');
    if (application.type !== given.application_type) refuse(422, 'This is another kind of application.');
    if (!takesDocument(application, type)) refuse(409, 'Nobody has asked for this document.');
    const facts = { fileName: file.name, mimeType: file.type, sizeBytes: file.size };
    const { id: documentId, downloadUrl = '' } = addDocument(application, type, facts, world.clock.text());
    application.updatedAt = world.clock.version(application.updatedAt);
    // The key must equal the URL that `findFile` builds from the id, or the upload would be
    // answered with a generated page instead.
    world.files.set(`/api/documents/${documentId}`, {
      type: file.type,
      bytes: new Uint8Array(await file.arrayBuffer()),
    });
    return c.json({
      success: true,
      documentId,
      type,
      downloadUrl,
      viewUrl: `${downloadUrl}?disposition=inline`,
    });
  })

  .get('/api/documents/:id', (c) => {
    const file = findFile(c);
    // A client with a bearer token gets the file itself; one with a cookie is redirected to a download address.
    if (c.req.header('authorization')) return c.body(file.bytes, 200, { 'content-type': file.type });
    // The redirect grants nothing by itself: the download route calls `findFile` again and repeats
    // the check.
    return c.redirect(`${c.req.path}/download?grant=${crypto.randomUUID()}&disposition=attachment`);
  })
  .get('/api/documents/:id/download', (c) => {
    const { bytes, type } = findFile(c);
    return c.body(bytes, 200, { 'content-type': type });
  });

function fieldsOf(fields: Record<string, unknown>) {
  const read = uploadFields.safeParse(fields);
  return read.success ? read.data : refuse(422, 'The form does not say what the file is.');
}

/**
 * An account without the applicant flag gets the same 404 as an applicant for whom no application
 * is found.
 */
function ownApplication(c: Context<SandboxEnv>): Application {
  const { account } = caller(c);
  const application = account.isApplicant && applicationOf(c.var.world, account.id);
  return application || refuse(404, 'This account has no application.');
}

/** The file of an application or of a support ticket. Refuses accounts that may not open it. */
function findFile(c: Context<SandboxEnv>): StoredFile {
  const { world } = c.var;
  const { account } = caller(c);
  const url = `/api/documents/${c.req.param('id')}`;
  // Support uploads are looked up first. A hit is settled by `mayOpen` alone, without a search
  // through the applications.
  const sent = world.support.uploads.get(url);
  if (sent) return mayOpen(account, url, world.support) ? sent : refuse(403, 'This is the file of somebody else.');
  const { type, mimeType } = findDocument(c, account);
  // A document that is recorded but has no stored bytes still opens, as a one-page PDF made from
  // its type.
  return world.files.get(url) ?? { type: mimeType, bytes: new TextEncoder().encode(onePagePdf(type)) };
}

/** A document can be opened by the applicant, the reviewing operator, and a store that the driver now delivers for. */
function findDocument(c: Context<SandboxEnv>, account: Account) {
  for (const { accountId, tenantId, documents } of c.var.world.applications) {
    const document = documents.find(({ id }) => id === c.req.param('id'));
    if (!document) continue;
    // While an application has no operator its `tenantId` is null, which equals no account's
    // `tenantId`, so nobody counts as its reviewer.
    const isReviewer = account.role.startsWith('TENANT_') && account.tenantId === tenantId;
    if (accountId !== account.id && !isReviewer && !isOwnDriver(accountId, account, c.var.world))
      refuse(403, 'This is the document of somebody else.');
    // The check of rights comes first, so a stranger gets 403 even for a replaced document and
    // does not learn its status.
    return document.status === 'READY' ? document : refuse(404, 'The document has been replaced.');
  }
  return refuse(404, 'There is no such document.');
}

/**
 * Links the applicant to the caller's store through a membership that is not REVOKED. The test of
 * `driverId` keeps an applicant without one from matching a membership that has none either.
 */
function isOwnDriver(accountId: string, { merchantId }: Account, { accounts, memberships }: World): boolean {
  const driverId = accounts.find(({ id }) => id === accountId)?.driverId;
  return memberships.some(
    (one) => driverId && one.driverId === driverId && one.storeId === merchantId && one.status !== 'REVOKED',
  );
}
