/** @jest-environment node */
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';
import { PASSWORD } from './accounts.ts';
import { approve } from './applicationReview.ts';
import { addDocument, summaryOf } from './applications.ts';

// Each step uses what an earlier one left behind. The store names the operator by the id read from
// the registration options, the driver signs up with the email that the store has listed, and he
// goes online before the order is placed. Sign-up and submission go through the app's routes, but
// documents and approval act directly on the world.
test('a new operator of Damascus has the city, a store and its driver, who brings his first order', async () => {
  const sandbox = createSandbox();
  const { app, world } = sandbox;
  // Sends no session and reads the JSON whatever the status. A refused sign-up therefore shows
  // only in `enter`, where no application has the id.
  const post = async (path: string, body: object): Promise<Json> => {
    const headers = { 'content-type': 'application/json' };
    return (await app.request(path, { method: 'POST', headers, body: JSON.stringify(body) })).json();
  };
  const common = { locale: 'en', clientRequestId: crypto.randomUUID() };
  const owner = (name: string) => ({
    firstName: name,
    lastName: '',
    email: `${name}@devid.example`,
    phone: '0944000111',
    password: PASSWORD,
  });
  const cityId = 'city-damascus';
  const address = { countryId: 'country-sy', cityId, manualCity: '', street: 'Main Street' };
  // Takes a started application through to its approval. Documents are added before the
  // submission, and `approve` comes last. `more` carries the form data that the driver sends with
  // the submission, whereas operator and store send theirs with the first request.
  const enter = async (role: string, { applicationId, registrationToken }: Json, more = {}) => {
    const application = world.applications.find(({ id }) => id === applicationId);
    if (!application) throw new Error('The application was refused.');
    const scan = { fileName: 'scan.pdf', mimeType: 'application/pdf', sizeBytes: 1 };
    // The application itself says which documents it needs, so the test holds no list of them for
    // each role.
    for (const type of summaryOf(application).requiredTypes) addDocument(application, type, scan, world.clock.text());
    await post(`/api/${role}/signup/submit`, { applicationId, registrationToken, locale: 'en', ...more });
    approve(world, application);
  };

  const company = { name: 'Barada Couriers', vatNumber: '', website: '' };
  const place = { ...address, regionId: '', number: '', zip: '', fullAddress: '' };
  const geo = { requestedZoneIds: [] };
  await enter(
    'tenant',
    await post('/api/tenant/signup', { ...common, contact: owner('couriers'), company, address: place, geo }),
  );
  const operator = await person(sandbox, 'couriers', 'TENANT_ADMIN');
  expect((await operator('GET /api/tenant/geo')).body.cities).toMatchObject([{ id: cityId }]);
  // Takes the first operator listed for the city. The next line checks by name that this is the
  // new one, as the store's sign-up depends on his id.
  const [tenant] = await (await app.request(`/api/registration/options?type=tenants&cityId=${cityId}`)).json();
  expect(tenant.name).toBe('Barada Couriers');

  const business = {
    codEnabled: true,
    legalName: 'Barada Kitchen',
    vatNumber: '',
    companyPhone: '0112223344',
    website: '',
    storeCategoryId: 'restaurants',
    subType: '',
  };
  // The store writes the driver's email with capitals, while he signs up below in lower case. The
  // invitation expected later thus depends on a match that ignores case.
  const ownDelivery = {
    hasOwnDrivers: true,
    driverDeliverySettlementMode: 'DIRECT_TO_DRIVER',
    drivers: [{ name: 'Sami', phone: '0944000222', email: 'Sami@Devid.example' }],
  };
  const shop = {
    business,
    address: { ...address, zoneId: '', zipCodes: [] },
    ownDelivery,
    requestedTenantIds: [tenant.id],
  };
  await enter('merchant', await post('/api/merchant/signup', { ...common, owner: owner('kitchen'), ...shop }));

  // The driver's form uses `first_name` and `last_name`, so both names are taken out and renamed,
  // while email, phone and password pass on unchanged.
  const { firstName, lastName, ...credentials } = owner('sami');
  const contact = { ...credentials, first_name: firstName, last_name: lastName };
  const employmentType = 'CONTRACTOR';
  const home = { ...address, regionId: '', zoneId: 'zone-malki', manualZone: '', zipCodes: [] };
  const vehicle = { vehicle_type: 'BICYCLE', driving_license_number: 'DM-1', vehicle_plate_number: '' };
  const started = await post('/api/driver/signup/start', { ...common, ...contact, employmentType });
  await enter('driver', started, { employmentType, person: contact, address: home, vehicle });
  const driver = await person(sandbox, 'sami', 'DRIVER');
  const [told] = (await driver('GET /api/driver/notifications')).body;
  const [invitation] = (await driver('GET /api/driver/merchant-invitations')).body.memberships;
  expect(told.data).toEqual({ invitationId: invitation.id });
  await driver('POST /api/driver/presence/online', { lat: 33.51, lng: 36.27 });

  const [store] = (await operator('GET /api/tenant/merchants')).body.merchants;
  const items = [{ name: 'Soup', quantity: 1, priceCents: 2_000_000 }];
  const order = { merchantId: store.id, customerName: 'Rima', address: 'Main Street', priority: 'low', items };
  const { id } = (await operator('POST /api/tenant/orders', order)).body;
  const [{ offer }] = (await driver('GET /api/driver/orders')).body.availableOffers;
  // The offer must hold exactly the new order and no other, which ties together the operator, the
  // store and the driver set up above.
  expect(offer.orderIds).toEqual([id]);
});
