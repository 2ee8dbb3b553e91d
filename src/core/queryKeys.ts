/**
 * Cache keys that several areas share. Invalidating a key reaches all keys that begin with it. Lists begin with a
 * plural and single records with a singular, so that neither is read again because of the other.
 */
export const qk = {
  stores: {
    list: (first: string, second?: string | null) => ['stores', first, second ?? 'all'],
    details: (storeId: string) => ['store', storeId],
    anyDetails: () => ['store'],
  },
  orders: {
    list: (tenantId: string, userId: string) => ['orders', tenantId, userId],
    details: (orderId: string) => ['order', orderId],
    anyDetails: () => ['order'],
    merchantList: (tenantId: string, storeId: string, status?: string | null) => [
      'orders',
      'merchant',
      tenantId,
      storeId,
      status ?? 'ALL',
    ],
  },
  /** Records of the signed-in customer. The owner is appended to each key. */
  customer: {
    stores: () => ['customer', 'stores'],
    categories: () => ['customer', 'marketplace-categories'],
    allCategories: () => ['customer', 'full-marketplace-categories'],
    deals: () => ['customer-home', 'deals'],
    notifications: () => ['customer-home', 'notifications'],
    cart: () => ['customer-cart'],
    quote: () => ['customer-checkout-quote'],
    paymentIntent: () => ['customer-payment-intent'],
    location: () => ['customer-location'],
    addressBook: () => ['customer-address-book'],
    tracking: () => ['customer-order-tracking'],
  },
  merchant: {
    /** The operator for whom the store works now. */
    workspace: () => ['merchant-workspace-identity'],
    /** The notifications of the store, which feed the badges on its screens. */
    notifications: () => ['merchant', 'notifications'],
    /** What the store has earned, on its home and in its reports. */
    income: () => ['merchant', 'income'],
    /** The profile of the store, with its opening state. */
    store: () => ['merchant', 'store'],
  },
  /** Records of the signed-in operator. The owner is appended to each key. */
  tenant: {
    orders: () => ['tenant', 'orders'],
    liveGrid: () => ['tenant', 'live-grid'],
    merchants: () => ['tenant', 'merchants'],
    merchant: (merchantId: string) => ['tenant', 'merchant', merchantId],
    /** The areas within the operator's cities. */
    areas: () => ['tenant', 'geo-areas'],
    /** Options of settings that refer to other records, and the names of chosen ones. */
    recordOptions: () => ['tenant', 'record-options'],
    recordNames: () => ['tenant', 'record-label'],
  },
  finance: {
    /** The financial account of the signed-in user. */
    account: () => ['finance-v2'],
    /** Payouts of the platform to an operator, which are part of the operator's account. */
    manualTenantPayouts: () => ['finance-v2', 'operator-payouts'],
    /** The platform's receiving wallet and the payments to it. */
    wallet: () => ['central-sham-cash'],
    /** Single payments to it, as their customer follows them. */
    payment: () => ['central-owned-payment'],
    /** Payouts of operators to their stores and drivers. */
    settlements: () => ['manual-settlements'],
    /** Earnings and statements of a role. The owner is appended to each key. */
    driver: () => ['finance', 'driver'],
    merchant: () => ['finance', 'merchant'],
    tenant: () => ['finance', 'tenant'],
  },
  products: {
    list: (storeId: string) => ['products', storeId],
  },
  wallet: {
    balance: (id: string) => ['wallet', 'balance', id],
    transactions: (id: string) => ['wallet', 'transactions', id],
  },
  directRequests: {
    any: () => ['directRequests'],
    customerList: () => ['directRequests', 'customer', 'list'],
    customerDetails: (requestId: string) => ['directRequests', 'customer', 'details', requestId],
    tenantList: () => ['directRequests', 'tenant', 'list'],
    tenantDetails: (requestId: string) => ['directRequests', 'tenant', 'details', requestId],
    tenantAccounting: () => ['directRequests', 'tenant', 'accounting'],
    tenantSettings: () => ['directRequests', 'tenant', 'settings'],
  },
  driver: {
    presence: (tenantId: string, driverId: string) => ['driver', 'presence', tenantId, driverId],
    missions: (tenantId: string, driverId: string) => ['driver', 'missions', tenantId, driverId],
    mission: (orderId: string) => ['driver', 'mission', orderId],
    anyMission: () => ['driver', 'mission'],
    payouts: (tenantId: string, driverId: string) => ['driver', 'payouts', tenantId, driverId],
    earnings: (tenantId: string, driverId: string) => ['driver', 'earnings', tenantId, driverId],
  },
} as const;
