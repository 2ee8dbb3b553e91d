/**
 * The names under which several areas keep and refresh the same records. A refresh reaches everything that begins with
 * its key: lists begin with a plural and single records with a singular, so neither is read again for the other's sake.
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
    merchantList: (tenantId: string, storeId: string, status?: string | null) => [
      'orders',
      'merchant',
      tenantId,
      storeId,
      status ?? 'ALL',
    ],
  },
  /** What belongs to the signed-in customer. Each key goes on with whose record it is. */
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
    /** What the store was told, for the badges on its screens. */
    notifications: () => ['merchant', 'notifications'],
    /** How the store shows itself, and whether it is open. */
    store: () => ['merchant', 'store'],
  },
  /** What belongs to the signed-in operator. Each key goes on with whose record it is. */
  tenant: {
    orders: () => ['tenant', 'orders'],
    liveGrid: () => ['tenant', 'live-grid'],
    merchants: () => ['tenant', 'merchants'],
    merchant: (merchantId: string) => ['tenant', 'merchant', merchantId],
    /** The areas into which the operator has divided its cities. */
    areas: () => ['tenant', 'geo-areas'],
    /** What can be chosen in a setting, and how what was chosen is called. */
    recordOptions: () => ['tenant', 'record-options'],
    recordNames: () => ['tenant', 'record-label'],
  },
  finance: {
    /** What the platform keeps account of, for whoever is signed in. */
    account: () => ['finance-v2'],
    /** What it pays an operator by hand, which its account shows, too. */
    operatorPayouts: () => ['finance-v2', 'operator-payouts'],
    /** The platform's wallet, and what it was paid. */
    wallet: () => ['central-sham-cash'],
    /** What operators pay their stores and drivers by hand. */
    settlements: () => ['manual-settlements'],
    /** What a role earns and is paid. Each key goes on with whose record it is. */
    driver: () => ['finance', 'driver'],
    merchant: () => ['finance', 'merchant'],
    tenant: () => ['finance', 'tenant'],
  },
  notifications: {
    /** What the bells of drivers and tenants show. */
    unread: () => ['notification-unread-count'],
  },
  products: {
    list: (tenantId: string, storeId: string) => ['products', tenantId, storeId],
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
    /** By the id of an order. */
    mission: (orderId: string) => ['driver', 'mission', orderId],
    anyMission: () => ['driver', 'mission'],
    payouts: (tenantId: string, driverId: string) => ['driver', 'payouts', tenantId, driverId],
    earnings: (tenantId: string, driverId: string) => ['driver', 'earnings', tenantId, driverId],
  },
} as const;
