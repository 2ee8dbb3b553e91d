/*
 * Builds the bodies for direct requests and sends them, with a schema for the answer to each call.
 * The calls take their headers from the session and differ in path, method and body. Approvals,
 * rejections and the tenant's updates get their version from directRequestDecisionPayload, which
 * throws while the arguments for http are still being put together, so nothing is sent without a
 * valid date. Changes to the settings do not pass that check.
 */
import { call } from '@/core/call';
import type { JsonRecord } from '@/core/coercion';
import { http } from '@/core/http';
import { isDate, type MobileSession } from '@/core/session/record';
import {
  directRequestAccountingSchema,
  directRequestSchema,
  directRequestSettingsSchema,
  directRequestsSchema,
} from './directRequest';

/** What a customer sends for a new direct request. */
export type DirectRequestInput = {
  title: string;
  description: string;
  deliveryAddress: string;
  phone: string;
  /**
   * Left out, this stays undefined; given as blanks, it is sent as an empty text. The notes behave
   * alike.
   */
  quantityDetails?: string;
  notes?: string;
  /**
   * Objects with more fields are accepted, but the id alone is sent.
   */
  attachments?: { id: string }[];
  /** The delivery location in the form that the checkout sends. */
  location?: JsonRecord;
};

export type DirectRequestUpdate = {
  action: 'under_review' | 'quote' | 'status' | 'collect_cod';
  /**
   * May be undefined so that callers can pass on what they have; the payload builder then throws.
   */
  expectedUpdatedAt: string | undefined;
  payload?: JsonRecord;
};

/**
 * Trims the texts but does not refuse empty ones: a title of blanks becomes ''.
 */
export function directRequestCreatePayload(input: DirectRequestInput) {
  return {
    title: input.title.trim(),
    description: input.description.trim(),
    quantityDetails: input.quantityDetails?.trim(),
    deliveryAddress: input.deliveryAddress.trim(),
    phone: input.phone.trim(),
    notes: input.notes?.trim(),
    attachments: (input.attachments ?? []).map(({ id }) => ({ id })),
    location: input.location,
  };
}

/** A decision names the version that the user has seen, so that nobody decides on a quote that has changed since. */
export function directRequestDecisionPayload(expectedUpdatedAt: string | undefined) {
  // Undefined, an empty text and a word such as 'yesterday' all fail here.
  if (!isDate(expectedUpdatedAt)) throw new Error('DIRECT_REQUEST_VERSION_REQUIRED');
  return { expectedUpdatedAt };
}

/**
 * The action and the version stand beside the payload, not in it. For 'under_review' a given
 * payload is discarded, so that this step cannot carry other changes along.
 */
export function directRequestUpdatePayload({ action, expectedUpdatedAt, payload }: DirectRequestUpdate) {
  return {
    action,
    ...directRequestDecisionPayload(expectedUpdatedAt),
    payload: action === 'under_review' ? undefined : payload,
  };
}

/**
 * Used for the accounting and the settings, including the change of the settings.
 */
const SLOW_READ_MS = 30_000;

/** Server calls for direct requests, of customers and of operators. */
export const directRequests = {
  async customerList(session: MobileSession) {
    return http({ path: '/api/customer/direct-requests', ...call(session), answer: directRequestsSchema });
  },

  async customerDetails(session: MobileSession, requestId: string) {
    return http({
      path: '/api/customer/direct-requests/{requestId}',
      values: { requestId },
      ...call(session),
      answer: directRequestSchema,
    });
  },

  // The key goes out as the idempotency header. A caller that repeats the same creation has to
  // pass the same key again, or the server cannot tell it from a new request.
  async customerCreate(session: MobileSession, input: DirectRequestInput, key: string) {
    return http({
      method: 'POST',
      path: '/api/customer/direct-requests',
      ...call(session, { 'idempotency-key': key }),
      body: directRequestCreatePayload(input),
      answer: directRequestSchema,
    });
  },

  // As the method is async, a missing version shows up as a rejected promise, not as an error
  // thrown at the call.
  async customerApprove(session: MobileSession, requestId: string, expectedUpdatedAt: string | undefined) {
    return http({
      method: 'POST',
      path: '/api/customer/direct-requests/{requestId}/approve',
      values: { requestId },
      ...call(session),
      body: directRequestDecisionPayload(expectedUpdatedAt),
      answer: directRequestSchema,
    });
  },

  async customerReject(session: MobileSession, requestId: string, expectedUpdatedAt: string | undefined) {
    return http({
      method: 'POST',
      path: '/api/customer/direct-requests/{requestId}/reject',
      values: { requestId },
      ...call(session),
      body: directRequestDecisionPayload(expectedUpdatedAt),
      answer: directRequestSchema,
    });
  },

  async tenantList(session: MobileSession) {
    return http({ path: '/api/tenant/direct-requests', ...call(session), answer: directRequestsSchema });
  },

  async tenantDetails(session: MobileSession, requestId: string) {
    return http({
      path: '/api/tenant/direct-requests/{requestId}',
      values: { requestId },
      ...call(session),
      answer: directRequestSchema,
    });
  },

  // One route serves the four actions; the server tells them apart by the action in the body.
  async tenantUpdate(session: MobileSession, requestId: string, update: DirectRequestUpdate) {
    return http({
      method: 'PATCH',
      path: '/api/tenant/direct-requests/{requestId}',
      values: { requestId },
      ...call(session),
      body: directRequestUpdatePayload(update),
      answer: directRequestSchema,
    });
  },

  async tenantAccounting(session: MobileSession) {
    return http({
      path: '/api/tenant/direct-requests/accounting',
      ...call(session),
      timeoutMs: SLOW_READ_MS,
      answer: directRequestAccountingSchema,
    });
  },

  async tenantSettings(session: MobileSession) {
    return http({
      path: '/api/tenant/direct-requests/settings',
      ...call(session),
      timeoutMs: SLOW_READ_MS,
      answer: directRequestSettingsSchema,
    });
  },

  // The settings are sent just as they come, so the caller itself has to include expectedUpdatedAt
  // from its last read.
  async tenantUpdateSettings(session: MobileSession, settings: JsonRecord) {
    return http({
      method: 'PATCH',
      path: '/api/tenant/direct-requests/settings',
      ...call(session),
      timeoutMs: SLOW_READ_MS,
      body: settings,
      answer: directRequestSettingsSchema,
    });
  },
};
