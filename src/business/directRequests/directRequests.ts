import { z } from 'zod';
import { call } from '@/core/call';
import type { JsonRecord } from '@/core/coercion';
import { http } from '@/core/http';
import { isDate, type MobileSession } from '@/core/session/record';

/** Something that no store lists, in the customer's own words. */
type DirectRequestInput = {
  title: string;
  description: string;
  deliveryAddress: string;
  phone: string;
  quantityDetails?: string;
  notes?: string;
  attachments?: { id: string }[];
  /** The delivery location as the checkout states it. */
  location?: JsonRecord;
};

type DirectRequestUpdate = {
  action: 'under_review' | 'quote' | 'status' | 'collect_cod';
  expectedUpdatedAt: string | undefined;
  payload?: JsonRecord;
};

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

/** Names the version of the request that the person saw, so that nobody decides on a quote that has changed since. */
export function directRequestDecisionPayload(expectedUpdatedAt: string | undefined) {
  if (!isDate(expectedUpdatedAt)) throw new Error('DIRECT_REQUEST_VERSION_REQUIRED');
  return { expectedUpdatedAt };
}

export function directRequestUpdatePayload({ action, expectedUpdatedAt, payload }: DirectRequestUpdate) {
  return {
    action,
    ...directRequestDecisionPayload(expectedUpdatedAt),
    payload: action === 'under_review' ? undefined : payload,
  };
}

const SLOW_READ_MS = 30_000;

/** Handed on as it comes. */
const answer = z.unknown();

/** What customers ask for and tenants price. */
export const directRequests = {
  async customerList(session: MobileSession) {
    return http({ path: '/api/customer/direct-requests', ...call(session), answer });
  },

  async customerDetails(session: MobileSession, requestId: string) {
    return http({
      path: '/api/customer/direct-requests/{requestId}',
      values: { requestId },
      ...call(session),
      answer,
    });
  },

  async customerCreate(session: MobileSession, input: DirectRequestInput) {
    return http({
      method: 'POST',
      path: '/api/customer/direct-requests',
      ...call(session),
      body: directRequestCreatePayload(input),
      answer,
    });
  },

  async customerApprove(session: MobileSession, requestId: string, expectedUpdatedAt: string | undefined) {
    return http({
      method: 'POST',
      path: '/api/customer/direct-requests/{requestId}/approve',
      values: { requestId },
      ...call(session),
      body: directRequestDecisionPayload(expectedUpdatedAt),
      answer,
    });
  },

  async customerReject(session: MobileSession, requestId: string, expectedUpdatedAt: string | undefined) {
    return http({
      method: 'POST',
      path: '/api/customer/direct-requests/{requestId}/reject',
      values: { requestId },
      ...call(session),
      body: directRequestDecisionPayload(expectedUpdatedAt),
      answer,
    });
  },

  async tenantList(session: MobileSession) {
    return http({ path: '/api/tenant/direct-requests', ...call(session), answer });
  },

  async tenantDetails(session: MobileSession, requestId: string) {
    return http({
      path: '/api/tenant/direct-requests/{requestId}',
      values: { requestId },
      ...call(session),
      answer,
    });
  },

  async tenantUpdate(session: MobileSession, requestId: string, update: DirectRequestUpdate) {
    return http({
      method: 'PATCH',
      path: '/api/tenant/direct-requests/{requestId}',
      values: { requestId },
      ...call(session),
      body: directRequestUpdatePayload(update),
      answer,
    });
  },

  async tenantAccounting(session: MobileSession) {
    return http({
      path: '/api/tenant/direct-requests/accounting',
      ...call(session),
      timeoutMs: SLOW_READ_MS,
      answer,
    });
  },

  async tenantSettings(session: MobileSession) {
    return http({
      path: '/api/tenant/direct-requests/settings',
      ...call(session),
      timeoutMs: SLOW_READ_MS,
      answer,
    });
  },

  async tenantUpdateSettings(session: MobileSession, settings: JsonRecord) {
    return http({
      method: 'PATCH',
      path: '/api/tenant/direct-requests/settings',
      ...call(session),
      timeoutMs: SLOW_READ_MS,
      body: settings,
      answer,
    });
  },
};
