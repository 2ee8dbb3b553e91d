import type { Browser, BrowserContext, Locator, Page } from 'playwright-core';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import type { Point } from '../sandbox/accounts/places.ts';
import type { RunningSandbox } from '../sandbox/server/server.ts';
import type { Session } from '../sandbox/server/world.ts';
import type { Language } from '../src/core/market.ts';
import { appDictionary } from '../src/ui/language/appDictionary.ts';

/** What a person does and sees, by a name that says it. Each journey has a phone and a server of its own. */
export type Journeys = Record<string, (phone: Phone) => Promise<void>>;

/** The card of each portal on role selection, and what tells that the workspace behind it is open. */
export const workspaces = {
  customer: { ar: ['عميل', 'كل ما تحتاجه، بسرعة وسهولة.'], en: ['Customer', 'Everything you need, in one instant.'] },
  merchant: { ar: ['تاجر', 'لوحة التحكم'], en: ['Merchant', 'Dashboard'] },
  driver: { ar: ['سائق', 'حالة العمل'], en: ['Driver', 'Availability'] },
  tenant: { ar: ['مستأجر', 'لوحة تحكم المستأجر'], en: ['Tenant', 'Tenant dashboard'] },
  support: { ar: ['الدعم', 'التذاكر'], en: ['Support', 'Tickets'] },
  superadmin: { ar: ['دخول المشرف العام', 'الإدارة المالية'], en: ['Super Admin sign in', 'Financial control'] },
} as const satisfies Record<string, Record<Language, readonly [card: string, home: string]>>;

export type Portal = keyof typeof workspaces;
export const portals = Object.keys(workspaces) as Portal[];

/** What a phone keeps once somebody has signed in, and the server's side of it. */
type SignedIn = { state: Awaited<ReturnType<BrowserContext['storageState']>>; session: Session };

/** By who has signed in where. To sign in by hand takes longer than most of what a journey is about. */
const signedIn = new Map<string, SignedIn>();

/** Each phone gets messages under a token of its own. */
const isOfPhone = (name: string) => /^phone-around-the-app$|fcm_device_token|last_push_response/.test(name);

type Start = {
  /** Sets the phone up in this language first. A phone that was never set up finds its language by itself. */
  language?: Language;
  /** The link that opens the app. With an address of its own, it opens what is served there. */
  link?: string;
  /** What the phone has kept from earlier. */
  stored?: { name: string; value: string }[];
};

export class Phone {
  readonly server: RunningSandbox;
  private readonly context: BrowserContext;
  /** All that talk to the same server. */
  private readonly phones: Phone[];
  private app: Page | undefined;

  private constructor(server: RunningSandbox, context: BrowserContext, phones: Phone[]) {
    this.server = server;
    this.context = context;
    this.phones = phones;
    phones.push(this);
  }

  static async unpack(browser: Browser, server: RunningSandbox, phones: Phone[] = []): Promise<Phone> {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      timezoneId: 'Asia/Damascus',
      // Without a graphics card, what moves by itself on a home takes half a processor.
      reducedMotion: 'reduce',
    });
    context.setDefaultTimeout(15_000);
    return new Phone(server, context, phones);
  }

  /** A phone for somebody else in the same journey. */
  async another(): Promise<Phone> {
    const browser = this.context.browser();
    if (!browser) throw new Error('The browser has been closed.');
    return Phone.unpack(browser, this.server, this.phones);
  }

  /** The running app, for what the words below do not cover. */
  get page(): Page {
    if (!this.app) throw new Error('The app is not running.');
    return this.app;
  }

  /** Closes the app if it runs, and opens it again. What it had stored is still there. */
  async start({ language, link = '/', stored = [] }: Start = {}): Promise<void> {
    await this.app?.close();
    this.app = await this.context.newPage();
    await this.app.clock.install({ time: this.server.world.clock.now() });
    const address = new URL(link, this.server.url).href;
    if (language) await this.setUp(address, language, stored);
    await this.page.goto(address);
  }

  private async setUp(address: string, language: Language, stored: { name: string; value: string }[]): Promise<void> {
    await this.page.goto(new URL('/favicon.ico', address).href);
    const settings = [
      ...stored.filter(({ name }) => !isOfPhone(name)),
      { name: '@nolto_sy_language', value: language },
      { name: 'layout-direction', value: language === 'ar' ? 'rtl' : 'ltr' },
    ];
    await this.page.evaluate((entries) => {
      for (const { name, value } of entries) localStorage.setItem(name, value);
    }, settings);
  }

  /** A button, a link or a choice, by the name that a screen reader says. */
  control(name: string | RegExp): Locator {
    const named = (role: 'button' | 'link' | 'radio') => this.page.getByRole(role, { name, exact: true });
    return named('button').or(named('link')).or(named('radio'));
  }

  press(name: string | RegExp): Promise<void> {
    return this.control(name).click();
  }

  /** One of the bar at the lower edge, or of a row that parts what is below it. */
  openTab(name: string): Promise<void> {
    return this.page.getByRole('tab', { name, exact: true }).click();
  }

  field(label: string): Locator {
    return this.page.getByRole('textbox', { name: label, exact: true });
  }

  async sees(text: string | RegExp): Promise<void> {
    await this.page.getByText(text, { exact: true }).filter({ visible: true }).first().waitFor();
  }

  /** From role selection. Each portal has an account of its own name. */
  async signIn(portal: Portal, { account = portal as string, password = PASSWORD } = {}): Promise<void> {
    const language = await this.language();
    await this.press(workspaces[portal][language][0]);
    // Superadmins have no card to choose, only a button that leads on at once.
    if (portal !== 'superadmin') await this.press(appDictionary['common.next'][language]);
    await this.field(appDictionary['common.email'][language]).fill(`${account}@devid.example`);
    await this.field(appDictionary['common.password'][language]).fill(password);
    await this.press(appDictionary['auth.login'][language]);
  }

  /** A new phone on which somebody has signed in. */
  async startSignedIn(portal: Portal, language: Language = 'en', account: string = portal): Promise<void> {
    const name = [portal, account, language].join(' ');
    const { sessions } = this.server.world;
    const known = signedIn.get(name);
    if (known && !sessions.some(({ id }) => id === known.session.id)) {
      sessions.push(structuredClone(known.session));
      await this.context.addCookies(known.state.cookies);
      await this.start({ language, stored: known.state.origins[0]?.localStorage });
      return this.seesWorkspace(portal);
    }
    await this.start({ language });
    await this.signIn(portal, { account });
    await this.seesWorkspace(portal);
    const state = await this.context.storageState();
    const session = sessions.find(({ cookie }) => state.cookies.some(({ value }) => value === cookie));
    if (session) signedIn.set(name, { state, session: structuredClone(session) });
  }

  async seesWorkspace(portal: Portal): Promise<void> {
    await this.sees(workspaces[portal][await this.language()][1]);
  }

  /** The language of what is on view. */
  async language(): Promise<Language> {
    await this.page.getByRole('heading').first().waitFor();
    return (await this.page.locator('html').getAttribute('dir')) === 'rtl' ? 'ar' : 'en';
  }

  /** The phone is found there, and the app may know where it is. */
  async standAt({ lat, lng }: Point): Promise<void> {
    await this.context.setGeolocation({ latitude: lat, longitude: lng, accuracy: 10 });
    await this.context.grantPermissions(['geolocation']);
  }

  async loseNetwork(): Promise<void> {
    await this.context.route('**/api/**', (route) => route.abort('internetdisconnected'));
  }

  async findNetwork(): Promise<void> {
    await this.context.unroute('**/api/**');
  }

  /** The server cannot be told, and the person may hear of it; the phone is signed out all the same. */
  async signOutWithoutNetwork(): Promise<void> {
    // The message goes by itself when role selection opens after it.
    const readMessage = (ok: Locator) => ok.click({ timeout: 1000 }).catch(() => undefined);
    await this.page.addLocatorHandler(this.control('OK'), readMessage);
    await this.loseNetwork();
    await this.press('Log Out');
    await Promise.all([
      this.page.waitForEvent('requestfailed', (request) => request.url().endsWith('/api/auth/logout')),
      this.page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click(),
    ]);
    await this.sees('Choose Your Role');
    await this.findNetwork();
  }

  /** All clocks jump, the server's too, and what waits for them happens. */
  async letPass(seconds: number): Promise<void> {
    this.server.world.clock.moveBy(seconds * 1000);
    await Promise.all(this.phones.map(({ app }) => app?.clock.fastForward(seconds * 1000)));
  }

  /** Turns to another app and comes back. */
  async lookAway(meanwhile = async () => {}): Promise<void> {
    await this.turnInto('hidden');
    await meanwhile();
    await this.turnInto('visible');
  }

  private async turnInto(visibility: DocumentVisibilityState): Promise<void> {
    await this.page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, visibility);
  }

  async photograph(path: string): Promise<void> {
    await this.app?.screenshot({ path });
  }

  /** With all the others of the journey. */
  async putAway(): Promise<void> {
    await Promise.all(this.phones.map(({ context }) => context.close()));
    await this.server.close();
  }
}
