import { sessionCalls } from '@/core/session/sessionCalls';
import { categories } from './catalogue/categories.api';
import { products } from './catalogue/products.api';
import { directRequests } from './directRequests/directRequests';
import { drivers } from './drivers/drivers.api';
import { driverPay, driverSummary } from './finance/driverFinance';
import { merchantSettlements } from './finance/merchantSettlements';
import { tenantSummary } from './finance/tenantFinance';
import { wallet } from './finance/wallet';
import { orders } from './orders/orders.api';
import { stores } from './stores/merchantStore';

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
