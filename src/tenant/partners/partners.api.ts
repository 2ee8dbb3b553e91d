/*
 * Reads the stores, drivers and customers of a tenant, as lists or one by one. Every function adds
 * what `call` derives from the session to a path and names the schema that the answer is parsed
 * with.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { tenantMerchantDetailSchema } from './merchantDetail';
import {
  customerSchema,
  customersSchema,
  driverProfileSchema,
  driversSchema,
  tenantMerchantListSchema,
} from './partners';

/**
 * Besides the stores, the parsed answer has `coverage`, or `readableCoverage` when a part of the
 * places could not be read.
 */
export function listTenantMerchants(session: MobileSession) {
  return http({ path: '/api/tenant/merchants', ...call(session), answer: tenantMerchantListSchema });
}

/**
 * The id is passed in `values`, apart from the path, which stays a template. In the answer,
 * `editor` is null if left out and undefined if unreadable.
 */
export function getTenantMerchant(session: MobileSession, merchantId: string) {
  return http({
    path: '/api/tenant/merchants/{merchantId}',
    values: { merchantId },
    ...call(session),
    answer: tenantMerchantDetailSchema,
  });
}

export function listTenantDrivers(session: MobileSession) {
  return http({ path: '/api/tenant/drivers', ...call(session), answer: driversSchema });
}

export function getTenantDriver(session: MobileSession, driverId: string) {
  return http({
    path: '/api/tenant/drivers/{driverId}',
    values: { driverId },
    ...call(session),
    answer: driverProfileSchema,
  });
}

export function listTenantCustomers(session: MobileSession) {
  return http({ path: '/api/tenant/customers', ...call(session), answer: customersSchema });
}

export function getTenantCustomer(session: MobileSession, customerId: string) {
  return http({
    path: '/api/tenant/customers/{customerId}',
    values: { customerId },
    ...call(session),
    answer: customerSchema,
  });
}
