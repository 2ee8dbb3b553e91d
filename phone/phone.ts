import { setImmediate as nextTurn } from 'node:timers/promises';
import { type Portal, workspaces } from '../journeys/phone.ts';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { createSandbox } from '../sandbox/server/sandbox.ts';
import { appDictionary } from '../src/ui/language/appDictionary.ts';
import { Device } from './native/device.ts';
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

  /** By the name that a screen reader says, or by the text on it. */
  async press(name: string): Promise<void> {
    this.running.views.touch(this.find(name));
    await this.letPass(LOOK);
  }

  async type(field: string, text: string): Promise<void> {
    this.running.views.type(this.find(field, 'AndroidTextInput'), text);
    await this.letPass(LOOK);
  }

  sees(text: string): void {
    this.find(text);
  }

  private find(name: string, kind?: string): View {
    const isIt = (view: View) =>
      (kind ? view.name === kind : view.name !== 'RCTRawText') &&
      [view.props.accessibilityLabel, view.props.placeholder, textOf(view)].includes(name);
    // What was drawn last lies on top, and the smallest view that carries the name comes last.
    const found = this.running.views.inFront().findLast(isIt);
    if (!found) throw new Error(`"${name}" is not on view. What is:\n${this.whatIsOnView()}`);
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
