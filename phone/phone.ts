import { randomUUID } from 'node:crypto';
import { setImmediate as nextTurn } from 'node:timers/promises';
import { type Portal, workspaces } from '../journeys/phone.ts';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { createSandbox } from '../sandbox/server/sandbox.ts';
import { plain } from '../src/testing/plain.ts';
import { appDictionary } from '../src/ui/language/appDictionary.ts';
import { Device, type Message } from './native/device.ts';
import { explain } from './native/engine.ts';
import { TASK_EVENT } from './native/expo.ts';
import type { Answer } from './native/network.ts';
import { type Build, RunningApp } from './native/runningApp.ts';
import { isAround, textOf, type View } from './native/views.ts';

/** Tests of the app on a phone, by a name that says what they check. Each gets a new phone with a server of its own. */
export type Runs = Record<string, (phone: Phone) => Promise<void>>;

/** Seconds that pass after each action, as a person would look at the result. */
const PAUSE = 1.5;

/** An Android phone on which the app has just been installed. */
export class Phone {
  readonly server = createSandbox();
  readonly device = new Device(() => this.time);
  private readonly build: Build;
  private app: RunningApp | undefined;
  /** Number of requests that the server has not answered yet. */
  private unanswered = 0;
  private faults: unknown[] = [];
  /** The time as long as the app is closed. A running app has its own clock. */
  private timeWhenClosed = Date.now();

  constructor(build: Build) {
    this.build = build;
    this.server.world.clock.source = () => this.time;
  }

  private get time(): number {
    return this.app?.timers.now() ?? this.timeWhenClosed;
  }

  /** Starts the app, with a link if one has opened it. What earlier starts have stored is still there. */
  async start(link: string | null = null): Promise<void> {
    this.device.openedBy = link;
    this.device.isOpen = true;
    this.launch();
    this.running.show();
    await this.letPass(4);
  }

  /** Ends the app, as Android does when it needs the memory. */
  close(): void {
    this.timeWhenClosed = this.time;
    this.app?.end();
    this.app = undefined;
  }

  /** Ends only what is on view, as Android does when something else keeps the app running, and opens the app again. */
  async loseScreen(): Promise<void> {
    this.running.showAgain();
    await this.letPass(6);
  }

  /** Puts the app behind another one, such as when the phone goes into a pocket. */
  async leave(): Promise<void> {
    this.running.setOpen(false);
    await this.letPass(PAUSE);
  }

  /** Opens the app again that was behind another one, and still runs. */
  async comeBack(): Promise<void> {
    this.running.setOpen(true);
    await this.letPass(PAUSE);
  }

  private launch(): void {
    this.app?.end();
    this.app = new RunningApp(this.build, {
      device: this.device,
      now: this.time,
      send: (request) => this.send(request),
      restart: () => {
        // The package of the camera deletes its own file when it ends in good order.
        if (this.device.photoBehindCamera) this.device.files.delete(this.device.photoBehindCamera);
        this.launch();
        this.running.show();
      },
      report: (fault) => this.report(fault),
    });
  }

  private get running(): RunningApp {
    if (!this.app) throw new Error('The app is not running.');
    return this.app;
  }

  private async send(request: Request): Promise<Answer> {
    this.unanswered += 1;
    try {
      const answer = await this.server.app.fetch(request);
      const { status, statusText, headers } = answer;
      return { status, statusText, headers, body: await answer.bytes() };
    } finally {
      this.unanswered -= 1;
    }
  }

  /** Moves the clocks of the app and the server, and runs what falls due meanwhile. This takes no real time. */
  async letPass(seconds: number): Promise<void> {
    const until = this.time + seconds * 1000;
    let isMore = true;
    while (this.app && isMore) {
      do await nextTurn();
      while (this.unanswered > 0);
      isMore = this.app.timers.next(until);
    }
    this.timeWhenClosed = until;
  }

  /** Opens a link while the app is running. */
  async openLink(link: string): Promise<void> {
    this.running.tell('url', { url: link });
    await this.letPass(PAUSE);
  }

  /** Delivers the push messages that the server has for this phone. */
  async receiveMessages(): Promise<void> {
    const answer = await this.server.app.request(`/__sandbox/pushes/${this.device.pushToken}`);
    for (const message of (await answer.json()) as Message[]) {
      const notice = this.device.show(message);
      this.app?.receive(notice);
    }
    await this.letPass(PAUSE);
  }

  /** Taps a notification. This starts the app if it is closed. */
  async tapMessage(title: string): Promise<void> {
    const notice = [...this.device.notices.values()].find(({ request }) => request.content.title === title);
    if (!notice) throw new Error(`The phone shows no message "${title}".`);
    this.device.tapped = { actionIdentifier: 'expo.modules.notifications.actions.DEFAULT', notification: notice };
    if (!this.app) return this.start();
    this.app.tellModule('ExpoNotificationsEmitter', 'onDidReceiveNotificationResponse', this.device.tapped);
    await this.letPass(PAUSE);
  }

  /**
   * Reports a new position to the app's background tasks. Android starts a closed app for this, without a screen, if the
   * owner allows positions "all the time".
   */
  async moveTo(latitude: number, longitude: number): Promise<void> {
    this.device.position = { latitude, longitude };
    const isAlwaysAllowed = this.device.permissions.allowed.has('ACCESS_BACKGROUND_LOCATION');
    if (!this.app) {
      if (!isAlwaysAllowed) return;
      this.device.isOpen = false;
      this.launch();
    }
    for (const [taskName, { foregroundService }] of this.device.locationTasks) {
      if (!isAlwaysAllowed && !foregroundService && !this.device.isOpen) continue;
      this.running.tellModule('ExpoTaskManager', TASK_EVENT, {
        data: { locations: [this.device.reading()] },
        error: null,
        executionInfo: { eventId: randomUUID(), taskName },
      });
    }
    await this.letPass(5);
  }

  /** Presses the only control that has this name for screen readers, or else this text. */
  async press(name: string | RegExp): Promise<void> {
    this.running.views.touch(this.findOne(name));
    await this.letPass(PAUSE);
  }

  async type(field: string, text: string): Promise<void> {
    this.running.views.type(this.findOne(field, 'AndroidTextInput'), text);
    await this.letPass(PAUSE);
  }

  /** Selects a PDF in the file picker that the app opens next. It lies in a cloud folder, which does not tell its size. */
  selectFile(name: string): void {
    const uri = `content://documents/${randomUUID()}`;
    this.device.files.set(uri, new TextEncoder().encode('%PDF-1.4'));
    this.device.chosenFile = { uri, name, mimeType: 'application/pdf', size: null };
  }

  sees(text: string | RegExp): void {
    this.find(text);
  }

  private findOne(name: string | RegExp, kind?: string): View {
    const [found, ...others] = this.find(name, kind);
    if (!found || others.length > 0) throw new Error(`${name} fits ${others.length + 1} controls, not one.`);
    return found;
  }

  /** Finds what has this name for screen readers, or else this text. The views around a match do not count. */
  private find(name: string | RegExp, kind?: string): View[] {
    const isMeant = (label: unknown) => {
      const text = plain(String(label ?? ''));
      return name instanceof RegExp ? name.test(text) : text === plain(name);
    };
    const views = this.running.views
      .inFront()
      .filter((view) => (kind ? view.name === kind : view.name !== 'RCTRawText'));
    const named = views.filter(({ props }) => isMeant(props.accessibilityLabel) || isMeant(props.placeholder));
    const found = named.length > 0 ? named : views.filter((view) => isMeant(textOf(view)));
    if (found.length === 0) throw new Error(`${name} is not on view. What is:\n${this.whatIsOnView()}`);
    return found.filter((view) => !found.some((other) => isAround(view, other)));
  }

  whatIsOnView(): string {
    const texts = this.running.views.inFront().filter(({ name }) => name === 'RCTRawText');
    return texts.map(textOf).join(' | ');
  }

  /** An id of the open screen. Two screens with the same content have different ids. */
  get screen(): unknown {
    return this.running.views.inFront().findLast(({ name }) => name === 'RNSScreen')?.tag;
  }

  /** Signs in from role selection, with the account that has the name of the portal. */
  async signIn(portal: Portal): Promise<void> {
    const [card, home] = workspaces[portal].ar;
    await this.press(card);
    if (portal !== 'superadmin') await this.press(appDictionary['common.next'].ar);
    await this.type(appDictionary['common.email'].ar, `${portal}@devid.example`);
    await this.type(appDictionary['common.password'].ar, PASSWORD);
    await this.press(appDictionary['auth.login'].ar);
    await this.letPass(5);
    // The app asks whoever signs in on a new phone.
    if (!this.device.permissions.allowed.has('POST_NOTIFICATIONS')) await this.press('تفعيل الإشعارات');
    this.sees(home);
  }

  /** Notes an error of the app. Many of them change nothing on the screen. */
  report(fault: unknown): void {
    this.faults.push(fault);
  }

  /** Throws when the app has reported any error. */
  assertNoFaults(): void {
    const faults = [...new Set(this.faults.map((fault) => explain(fault, this.build.bundle)))];
    if (faults.length > 0) throw new Error(faults.join('\n\n'));
  }
}
