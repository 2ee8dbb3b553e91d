import { categories } from './business/categories';
import { directRequests } from './business/directRequests';
import { driverPay, driverSummary } from './business/driverFinance';
import { drivers } from './business/drivers';
import { merchantSettlements } from './business/merchantSettlements';
import { stores } from './business/merchantStore';
import { orders } from './business/orders';
import { products } from './business/products';
import { tenantSummary } from './business/tenantFinance';
import { wallet } from './business/wallet';
import { sessionCalls } from './session/sessionCalls';

/**
 * The calls whose answers become records of the app, in groups. Every operation but those of `auth` takes the session
 * first.
 */
const realAdapter = {
  auth: sessionCalls,
  stores,
  products,
  categories,
  orders,
  drivers: { ...drivers, ...driverPay },
  wallet,
  finance: { tenantSummary, ...merchantSettlements, driverSummary },
  directRequests,
};

export function api() {
  return realAdapter;
}
