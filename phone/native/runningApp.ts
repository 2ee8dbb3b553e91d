import { randomUUID } from 'node:crypto';
import type { Android } from './android.ts';
import type { Device, Notice } from './device.ts';
import { EventEmitter, SharedObject } from './emitter.ts';
import { type Bundle, Engine } from './engine.ts';
import { expoModules } from './expo.ts';
import { type Answers, moduleOf } from './modules.ts';
import { networkOf, type Send } from './network.ts';
import { reactNativeModules } from './reactNative.ts';
import { Timers } from './timers.ts';
import { Views } from './views.ts';

/** The built app, which all runs share. */
export type Build = { bundle: Bundle; android: Android };

type Surroundings = {
  device: Device;
  now: number;
  send: Send;
  /** Called when the app wants to be started again. */
  restart: () => void;
  report: (fault: unknown) => void;
};

const ERROR = 3;

/** One start of the app: a JavaScript engine with the native modules and views around it. */
export class RunningApp {
  readonly timers: Timers;
  readonly views: Views;
  private readonly device: Device;
  private readonly engine: Engine;
  private readonly modules = new Map<string, object>();
  private readonly expoModules: Record<string, EventEmitter>;
  /** JavaScript modules that the native side may call, by name. */
  // biome-ignore lint/suspicious/noExplicitAny: each has functions of its own.
  private readonly callable = new Map<string, () => any>();

  constructor({ bundle, android }: Build, { device, now, send, restart, report }: Surroundings) {
    this.device = device;
    this.timers = new Timers(now);
    this.engine = new Engine(bundle, this.timers, report);
    const app = this.engine.global;
    this.views = new Views(android.views, this.timers, report);

    const answers = reactNativeModules({ device, timers: this.timers, views: this.views, app, tell: this.tell });
    const moduleNamed = (name: string): object | undefined => {
      const members = android.modules[name];
      if (members && !this.modules.has(name)) {
        this.modules.set(name, moduleOf({}, { name, members, answers: answers[name], app, report }));
      }
      return this.modules.get(name);
    };
    const expoAnswers: Answers = {
      ...expoModules({
        device,
        receive: (notice) => this.receive(notice),
        cover: (answer) => {
          this.setOpen(false);
          const given = answer();
          this.setOpen(true);
          return given;
        },
      }),
      ExpoFetchModule: networkOf(async (request) => {
        const answer = await send(request);
        // The app checks with `instanceof` whether a body is a `Uint8Array`, and its engine has a class of its own.
        return { ...answer, body: new app.Uint8Array(answer.body) };
      }),
    };
    this.expoModules = Object.fromEntries(
      Object.entries(android.expoModules).map(([name, { members }]) => [
        name,
        moduleOf(Object.assign(new EventEmitter(), { __expo_module_name__: name }), {
          name,
          members,
          answers: expoAnswers[name],
          app,
          report,
        }) as EventEmitter,
      ]),
    );
    Object.assign(app, {
      RN$Bridgeless: true,
      RN$registerCallableModule: (name: string, make: () => unknown) => this.callable.set(name, make),
      RN$handleException: (error: unknown) => {
        report(error);
        return true;
      },
      nativeLoggingHook: (text: string, level: number) => {
        if (level >= ERROR) report(text);
      },
      __turboModuleProxy: moduleNamed,
      nativeModuleProxy: new Proxy({}, { get: (_, name) => moduleNamed(String(name)) }),
      nativeFabricUIManager: this.views.fabric,
      expo: {
        EventEmitter,
        NativeModule: EventEmitter,
        SharedObject,
        SharedRef: SharedObject,
        modules: this.expoModules,
        getViewConfig: (name: string) => viewConfigOf(android, name),
        uuidv4: randomUUID,
        reloadAppAsync: async () => restart(),
      },
    });
    this.engine.run();
  }

  /** Draws the first screen. An app that Android starts only for a background task never gets this call. */
  show(): void {
    this.engine.global.RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {}, fabric: true }, 3);
  }

  /** Draws the first screen anew, after Android has ended only what was on view and not the app. */
  showAgain(): void {
    this.engine.global.RN$stopSurface(1);
    this.show();
  }

  /** Sends an event of React Native's modules to its listeners in the app. */
  readonly tell = (event: string, value: unknown): void => {
    this.callable.get('RCTDeviceEventEmitter')?.().emit(event, value);
  };

  /** Puts the app behind another one, or in front again. */
  setOpen(isOpen: boolean): void {
    this.device.isOpen = isOpen;
    this.tell('appStateDidChange', { app_state: isOpen ? 'active' : 'background' });
  }

  /** Tells the open app about a notification, and lets it decide whether the phone shows it. */
  receive(notice: Notice): void {
    if (!this.device.isOpen) return;
    const { identifier: id } = notice.request;
    this.tellModule('ExpoNotificationsEmitter', 'onDidReceiveNotification', notice);
    this.tellModule('ExpoNotificationsHandlerModule', 'onHandleNotification', { id, notification: notice });
  }

  /** Sends an event of one of Expo's modules. */
  tellModule(name: string, event: string, value: unknown): void {
    this.expoModules[name]?.emit(event, value);
  }

  end(): void {
    this.timers.end();
  }
}

function viewConfigOf({ expoModules }: Android, name: string): object | null {
  const module = expoModules[name];
  if (!module) return null;
  const events = module.viewEvents.map((event) => [event.replace('on', 'top'), { registrationName: event }]);
  return {
    validAttributes: Object.fromEntries(module.viewProps.map((prop) => [prop, true])),
    directEventTypes: Object.fromEntries(events),
  };
}
