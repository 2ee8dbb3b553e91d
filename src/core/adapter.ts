import { drivers } from './business/drivers';
import { orders } from './business/orders';
import { sessionCalls } from './session/sessionCalls';

/**
 * The calls whose answers become records of the app, in groups. Every operation but those of `auth` takes the session
 * first.
 */
const realAdapter = {
  auth: sessionCalls,
  orders,
  drivers,
};

export function api() {
  return realAdapter;
}
