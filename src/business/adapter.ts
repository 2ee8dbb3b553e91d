import { sessionCalls } from '@/core/session/sessionCalls';
import { categories } from './catalogue/categories.api';
import { products } from './catalogue/products.api';
import { directRequests } from './directRequests/directRequests';
import { drivers } from './drivers/drivers.api';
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
  drivers,
  directRequests,
};

export function api() {
  return realAdapter;
}
