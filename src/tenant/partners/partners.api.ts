import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { customersSchema, driversSchema, merchantsSchema } from './partners';

export function listTenantMerchants(session: MobileSession) {
  return http({ path: '/api/tenant/merchants', ...call(session), answer: merchantsSchema });
}

export function listTenantDrivers(session: MobileSession) {
  return http({ path: '/api/tenant/drivers', ...call(session), answer: driversSchema });
}

export function listTenantCustomers(session: MobileSession) {
  return http({ path: '/api/tenant/customers', ...call(session), answer: customersSchema });
}
