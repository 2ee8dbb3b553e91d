import { randomUUID } from 'node:crypto';
import { setImmediate as nextTurn } from 'node:timers/promises';
import { type Portal, workspaces } from '../journeys/phone.ts';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { createSandbox } from '../sandbox/server/sandbox.ts';
import { appDictionary } from '../src/ui/language/appDictionary.ts';
import { Device, type Message } from './native/device.ts';
import { TASK_EVENT } from './native/expo.ts';
import type { Answer } from './native/network.ts';
import { type Build, RunningApp } from './native/runningApp.ts';
import { textOf, type View } from './native/views.ts';

/** What the app does on a phone, by a name that says it. Each run has a phone and a server of its own. */
export type Runs = Record<string, (phone: Phone) => Promise<void>>;

/** A person looks at what has changed before the next press. */
const LOOK = 1.5;

/** A phone with Android on which the app has just been installed. Its app speaks Arabic. */
export class Phone {
  readonly server = createSandbox();
  readonly device = new Device();
  private readonly build: Build;
  private app: RunningApp | undefined;
  /** How many requests the server has not answered yet. */
  private unanswered = 0;
  private faults: unknown[] = [];

  constructor(build: Build) {
    this.build = build;
  }

  /** Opens the app, or what a link leads to. What it had stored is still there. */
  async start(link: string | null = null): Promise<void> {
    this.device.openedBy = link;
    this.device.isOpen = true;
    this.launch();
    this.running.show();
    await this.letPass(4);
  }

  /** Android ends the app. */
  close(): void {
    this.app?.end();
    this.app = undefined;
  }

  private launch(): void {
    this.app?.end();
    this.app = new RunningApp(this.build, {
      device: this.device,
      now: this.app?.timers.now() ?? this.server.world.clock.now(),
      send: (request) => this.send(request),
      restart: () => {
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

  /** Time passes for the app and the server, and what waits for it happens. Nobody else waits. */
  async letPass(seconds: number): Promise<void> {
    const { clock } = this.server.world;
    const until = this.running.timers.now() + seconds * 1000;
    let isMore = true;
    while (isMore) {
      do await nextTurn();
      while (this.unanswered > 0);
      isMore = this.running.timers.next(until);
      // The server's clock also goes by itself, and a busy machine would leave the phone behind.
      clock.moveBy(this.running.timers.now() - clock.now());
    }
  }

  /** A link is opened while the app runs. */
  async openLink(link: string): Promise<void> {
    this.running.tell('url', { url: link });
    await this.letPass(LOOK);
  }

  /** Brings the messages that the server has for this phone. */
  async getMessages(): Promise<void> {
    const answer = await this.server.app.request(`/__sandbox/pushes/${this.device.pushToken}`);
    for (const message of (await answer.json()) as Message[]) {
      const notice = this.device.show(message);
      this.app?.receive(notice);
    }
    if (this.app) await this.letPass(LOOK);
  }

  /** Taps a message that the phone shows, which opens the app if it is closed. */
  async tapMessage(title: string): Promise<void> {
    const notice = [...this.device.notices.values()].find(({ request }) => request.content.title === title);
    if (!notice) throw new Error(`The phone shows no message "${title}".`);
    this.device.tapped = { actionIdentifier: 'expo.modules.notifications.actions.DEFAULT', notification: notice };
    if (!this.app) return this.start();
    this.app.tellModule('ExpoNotificationsEmitter', 'onDidReceiveNotificationResponse', this.device.tapped);
    await this.letPass(LOOK);
  }

  /** Hands a position to the tasks of the app. Android starts a closed one for it, without a screen. */
  async moveTo(latitude: number, longitude: number): Promise<void> {
    this.device.position = { latitude, longitude };
    this.device.isOpen = this.app !== undefined;
    if (!this.app) this.launch();
    for (const taskName of this.device.locationTasks.keys()) {
      this.running.tellModule('ExpoTaskManager', TASK_EVENT, {
        data: { locations: [this.device.reading(this.running.timers.now())] },
        error: null,
        executionInfo: { eventId: randomUUID(), taskName },
      });
    }
    await this.letPass(5);
  }

  /** By the name that a screen reader says, or by the text on it. */
  async press(name: string | RegExp): Promise<void> {
    this.running.views.touch(this.find(name));
    await this.letPass(LOOK);
  }

  async type(field: string, text: string): Promise<void> {
    this.running.views.type(this.find(field, 'AndroidTextInput'), text);
    await this.letPass(LOOK);
  }

  /** The person will choose this document when the app asks for one. */
  choosesFile(name: string): void {
    const uri = `file:///cache/${randomUUID()}`;
    const content = new TextEncoder().encode('%PDF-1.4');
    this.device.files.set(uri, content);
    this.device.chosenFile = { uri, name, mimeType: 'application/pdf', size: content.length };
  }

  sees(text: string | RegExp): void {
    this.find(text);
  }

  private find(name: string | RegExp, kind?: string): View {
    const isMeant = (text: unknown) => (name instanceof RegExp ? name.test(String(text)) : name === text);
    const views = this.running.views
      .inFront()
      .filter((view) => (kind ? view.name === kind : view.name !== 'RCTRawText'));
    // What was drawn last lies on top, and the smallest view that holds a text comes last.
    const found =
      views.findLast(({ props }) => isMeant(props.accessibilityLabel) || isMeant(props.placeholder)) ??
      views.findLast((view) => isMeant(textOf(view)));
    if (!found) throw new Error(`${name} is not on view. What is:\n${this.whatIsOnView()}`);
    return found;
  }

  whatIsOnView(): string {
    const texts = this.running.views.inFront().filter(({ name }) => name === 'RCTRawText');
    return texts.map(textOf).join(' | ');
  }

  /** Tells one screen from another, also where both show the same. */
  get screen(): unknown {
    return this.running.views.inFront().findLast(({ name }) => name === 'RNSScreen')?.tag;
  }

  /** From role selection. Each portal has an account of its own name. */
  async signIn(portal: Portal): Promise<void> {
    const [card, home] = workspaces[portal].ar;
    await this.press(card);
    if (portal !== 'superadmin') await this.press(appDictionary['common.next'].ar);
    await this.type(appDictionary['common.email'].ar, `${portal}@devid.example`);
    await this.type(appDictionary['common.password'].ar, PASSWORD);
    await this.press(appDictionary['auth.login'].ar);
    await this.letPass(5);
    this.sees(home);
  }

  /** Notes what has gone wrong in the app, also where nobody would see it. */
  report(fault: unknown): void {
    this.faults.push(fault);
  }

  /** Ends a run in which something has gone wrong unseen. */
  isSound(): void {
    const faults = [...new Set(this.faults.map((fault) => this.running.explain(fault)))];
    if (faults.length > 0) throw new Error(faults.join('\n\n'));
  }
}
