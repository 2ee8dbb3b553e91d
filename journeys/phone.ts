import type { Browser, BrowserContext, Locator, Page } from 'playwright-core';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import type { Point } from '../sandbox/accounts/places.ts';
import type { RunningSandbox } from '../sandbox/server/server.ts';
import type { Session } from '../sandbox/server/world.ts';
import type { Language } from '../src/core/market.ts';
import { appDictionary } from '../src/ui/language/appDictionary.ts';

/**
 * The journeys of a file, by a name that says what the user does and sees. Each gets a phone and a server of its own.
 */
export type Journeys = Record<string, (phone: Phone) => Promise<void>>;

/** For each portal: its card on role selection, and a text that only the home behind it shows. */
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

/** The storage of a phone on which a user has signed in, and the session on the server. */
type SignedIn = { state: Awaited<ReturnType<BrowserContext['storageState']>>; session: Session };

/**
 * Sign-ins of earlier journeys, by portal, account and language. They are used again, because signing in by hand takes
 * longer than most of a journey.
 */
const signedIn = new Map<string, SignedIn>();

/** Whether a stored setting belongs to one phone only: each phone needs a push token of its own. */
const isOfPhone = (name: string) => /^phone-around-the-app$|fcm_device_token|last_push_response/.test(name);

type Start = {
  /** The language to set before the start. Without it, the app finds its language by itself, as on a new phone. */
  language?: Language;
  /** The link that opens the app. A full address opens a page of another server. */
  link?: string;
  /** Settings that the phone has stored earlier. */
  stored?: { name: string; value: string }[];
};

export class Phone {
  readonly server: RunningSandbox;
  private readonly context: BrowserContext;
  /** All phones that use the same server, this one included. */
  private readonly phones: Phone[];
  private app: Page | undefined;

  private constructor(server: RunningSandbox, context: BrowserContext, phones: Phone[]) {
    this.server = server;
    this.context = context;
    this.phones = phones;
    phones.push(this);
  }

  static async create(browser: Browser, server: RunningSandbox, phones: Phone[] = []): Promise<Phone> {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      timezoneId: 'Asia/Damascus',
      // Without a graphics card, the animations of a home screen would use half a processor.
      reducedMotion: 'reduce',
    });
    context.setDefaultTimeout(15_000);
    return new Phone(server, context, phones);
  }

  /** A second phone for another user in the same journey. */
  async another(): Promise<Phone> {
    const browser = this.context.browser();
    if (!browser) throw new Error('The browser has been closed.');
    return Phone.create(browser, this.server, this.phones);
  }

  /** The browser page of the running app, for anything that this class does not offer. */
  get page(): Page {
    if (!this.app) throw new Error('The app is not running.');
    return this.app;
  }

  /** Opens the app, and closes it first if it is running. Stored data is kept. */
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

  /** A button, link or radio button, by its name for screen readers. */
  control(name: string | RegExp): Locator {
    const named = (role: 'button' | 'link' | 'radio') => this.page.getByRole(role, { name, exact: true });
    return named('button').or(named('link')).or(named('radio'));
  }

  press(name: string | RegExp): Promise<void> {
    return this.control(name).click();
  }

  /** Presses a button that asks for pictures, and chooses screenshots with these names. */
  async attachPictures(button: string, names = ['picture.jpg']): Promise<void> {
    const chooser = this.page.waitForEvent('filechooser');
    await this.press(button);
    const buffer = await this.page.screenshot({ type: 'jpeg' });
    await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/jpeg', buffer })));
  }

  /**
   * Opens a tab, in the bar at the bottom of the screen or within a page, and waits until it is open. The last page stays
   * on view for a moment, and the next press would otherwise find its button there and wait for it for ever.
   */
  async openTab(name: string | RegExp): Promise<void> {
    await this.page.getByRole('tab', { name, exact: true }).click();
    await this.page.getByRole('tab', { name, exact: true, selected: true }).waitFor();
  }

  field(label: string): Locator {
    return this.page.getByRole('textbox', { name: label, exact: true });
  }

  async sees(text: string | RegExp): Promise<void> {
    await this.page.getByText(text, { exact: true }).filter({ visible: true }).first().waitFor();
  }

  /** Signs in from role selection, with the account that has the name of the portal unless another is given. */
  async signIn(portal: Portal, { account = portal as string, password = PASSWORD } = {}): Promise<void> {
    const language = await this.language();
    await this.press(workspaces[portal][language][0]);
    // The superadmin's sign-in has no card, but a button that opens it at once.
    if (portal !== 'superadmin') await this.press(appDictionary['common.next'][language]);
    await this.field(appDictionary['common.email'][language]).fill(`${account}@devid.example`);
    await this.field(appDictionary['common.password'][language]).fill(password);
    await this.press(appDictionary['auth.login'][language]);
  }

  /** Starts the app with a user signed in, and waits for the home of the workspace. */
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

  /** The language of the screen. */
  async language(): Promise<Language> {
    await this.page.getByRole('heading').first().waitFor();
    return (await this.page.locator('html').getAttribute('dir')) === 'rtl' ? 'ar' : 'en';
  }

  /** Sets the position of the phone, and allows the app to read it. */
  async setPosition({ lat, lng }: Point): Promise<void> {
    await this.context.setGeolocation({ latitude: lat, longitude: lng, accuracy: 10 });
    await this.context.grantPermissions(['geolocation']);
  }

  async loseNetwork(): Promise<void> {
    await this.context.route('**/api/**', (route) => route.abort('internetdisconnected'));
  }

  async findNetwork(): Promise<void> {
    await this.context.unroute('**/api/**');
  }

  /** Signs out while the server cannot be reached. The phone has to be signed out all the same. */
  async signOutWithoutNetwork(): Promise<void> {
    // The message disappears by itself when role selection opens, so this press may find nothing.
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

  /** Moves the clocks of the server and all phones forward, and lets everything happen that falls due. */
  async letPass(seconds: number): Promise<void> {
    this.server.world.clock.moveBy(seconds * 1000);
    await Promise.all(this.phones.map(({ app }) => app?.clock.fastForward(seconds * 1000)));
  }

  /** Puts the app in the background and returns to it. */
  async lookAway(meanwhile = async () => {}): Promise<void> {
    await this.setVisibility('hidden');
    await meanwhile();
    await this.setVisibility('visible');
  }

  private async setVisibility(visibility: DocumentVisibilityState): Promise<void> {
    await this.page.evaluate((value) => {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, visibility);
  }

  async saveScreenshot(path: string): Promise<void> {
    await this.app?.screenshot({ path });
  }

  /** Closes all phones of the journey, and the server. */
  async close(): Promise<void> {
    await Promise.all(this.phones.map(({ context }) => context.close()));
    await this.server.close();
  }
}
