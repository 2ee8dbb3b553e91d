import { installedFonts } from './expo.ts';
import type { Timers } from './timers.ts';

// biome-ignore lint/suspicious/noExplicitAny: every view has properties of its own.
type Props = Record<string, any>;

/** A view that the app has asked for. React Native never changes one, it replaces it by a changed copy. */
export type View = {
  tag: number;
  name: string;
  props: Props;
  children: View[];
  /** React's handle of the component, which gets the events of the view. */
  component: unknown;
};

type Dispatch = (component: unknown, event: string, payload: object) => void;

export function textOf(view: View): string {
  return view.name === 'RCTRawText' ? view.props.text : view.children.map(textOf).join('');
}

export const isAround = (view: View, inner: View): boolean =>
  view.children.some((child) => child === inner || isAround(child, inner));

/** The view with all views inside it, except for hidden tabs and screens that are covered by another. */
function visibleIn(view: View): View[] {
  const { display, activityState, importantForAccessibility } = view.props;
  if (display === 'none' || activityState === 0 || importantForAccessibility === 'no-hide-descendants') return [];
  const isStack = view.name === 'RNSScreenStack';
  return [view, ...(isStack ? view.children.slice(-1) : view.children).flatMap(visibleIn)];
}

/** Android has no views for these: it draws them as a part of the text around them. */
const partsOfText = ['RCTRawText', 'RCTVirtualText'];

const fonts = ['sans-serif', ...installedFonts];

const isText = ({ name }: View) => /^RCT(Virtual|Selectable)?Text$/.test(name);

/** No layout is computed: every view reports this same place and size. */
const [x, y, width, height] = [0, 100, 390, 48];

export const screen = { width: 390, height: 844, scale: 3, fontScale: 1 };
export const safeArea = {
  insets: { top: 24, right: 0, bottom: 24, left: 0 },
  frame: { x: 0, y: 0, width: screen.width, height: screen.height },
};

/** Keeps the tree of views that the app has drawn, and sends the events of the views. */
export class Views {
  private readonly roots = new Map<number, View[]>();
  private readonly known: Set<string>;
  private readonly report: (problem: string) => void;
  private readonly timers: Timers;
  private readonly laidOut = new Set<number>();
  private dispatch: Dispatch = () => {};
  /** The parent of each view by the tag of the view. Built when it is first needed after a change. */
  private parents: Map<number, View> | undefined;

  constructor(known: string[], timers: Timers, report: (problem: string) => void) {
    this.known = new Set([...known, ...partsOfText]);
    this.timers = timers;
    this.report = report;
  }

  get drawn(): View[] {
    return [...this.roots.values()].flat();
  }

  /** The views that a person can see and touch: those of the topmost dialog, or of the screen when none is open. */
  inFront(): View[] {
    const visible = this.drawn.flatMap(visibleIn);
    const dialog = visible.findLast(({ name }) => name === 'ModalHostView');
    return dialog ? visibleIn(dialog) : visible;
  }

  /** Sends the events of a short touch. */
  touch(view: View): void {
    const point = { target: view.tag, identifier: 0, pageX: x + 9, pageY: y + 9, locationX: 9, locationY: 9 };
    const finger = { ...point, timestamp: this.timers.now() };
    this.send(view, 'topTouchStart', { ...finger, touches: [finger], changedTouches: [finger] });
    this.timers.add(() => this.send(view, 'topTouchEnd', { ...finger, touches: [], changedTouches: [finger] }), 80);
  }

  /** Replaces the text of a field. */
  type(field: View, text: string): void {
    this.send(field, 'topFocus');
    this.send(field, 'topChange', { text, eventCount: 1 });
    this.send(field, 'topEndEditing', { text });
    this.send(field, 'topBlur');
  }

  send(view: View, event: string, payload: object = {}): void {
    this.dispatch(view.component, event, { target: view.tag, ...payload });
  }

  /** Sends their layout to views that have not got it yet. */
  private sendLayouts(views: View[]): void {
    for (const view of views) {
      if (!this.laidOut.has(view.tag)) {
        this.laidOut.add(view.tag);
        if (view.name === 'RNCSafeAreaProvider') this.send(view, 'topInsetsChange', safeArea);
        if (view.props.onLayout) this.send(view, 'topLayout', { layout: { x: 0, y: 0, width, height } });
      }
      this.sendLayouts(view.children);
    }
  }

  /** The functions with which React Native draws. */
  readonly fabric = {
    createNode: (tag: number, name: string, _root: number, props: Props, component: unknown): View => {
      if (!this.known.has(name)) this.report(`There is no view ${name} on Android.`);
      const font: string | undefined = props?.fontFamily;
      if (font && !fonts.includes(font)) this.report(`app.json does not install the font ${font}.`);
      return { tag, name, props: props ?? {}, children: [], component };
    },
    cloneNode: (view: View): View => ({ ...view, children: [...view.children] }),
    cloneNodeWithNewChildren: (view: View): View => ({ ...view, children: [] }),
    cloneNodeWithNewProps: (view: View, props: Props): View => ({
      ...view,
      props: { ...view.props, ...props },
      children: [...view.children],
    }),
    cloneNodeWithNewChildrenAndProps: (view: View, props: Props): View => ({
      ...view,
      props: { ...view.props, ...props },
      children: [],
    }),
    appendChild: (parent: View, child: View): View => {
      if (child.name === 'RCTRawText' && !isText(parent)) {
        this.report(`"${child.props.text}" stands outside of a Text, in ${parent.name}.`);
      }
      parent.children.push(child);
      return parent;
    },
    createChildSet: (): View[] => [],
    appendChildToSet: (children: View[], child: View): void => void children.push(child),
    completeRoot: (root: number, children: View[]): void => {
      this.roots.set(root, children);
      this.parents = undefined;
      this.timers.add(() => this.sendLayouts(this.drawn));
    },
    registerEventHandler: (dispatch: Dispatch): void => {
      this.dispatch = dispatch;
    },

    measure: (_: View, take: (...place: number[]) => void) => take(x, y, width, height, x, y),
    measureInWindow: (_: View, take: (...place: number[]) => void) => take(x, y, width, height),
    measureLayout: (_: View, __: View, ___: () => void, take: (...place: number[]) => void) =>
      take(x, y, width, height),
    getBoundingClientRect: () => [x, y, width, height],
    findNodeAtPoint: (_: View, __: number, ___: number, take: (found: null) => void) => take(null),
    findShadowNodeByTag_DEPRECATED: (tag: number) => this.find((view) => view.tag === tag),
    compareDocumentPosition: () => 0,
    configureNextLayoutAnimation: () => {},
    sendAccessibilityEvent: () => {},
    setNativeProps: () => {},
    dispatchCommand: () => {},
    setIsJSResponder: () => {},
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => 32,
  };

  /** The functions with which the app asks about drawn views. */
  readonly dom = {
    getParentNode: ({ tag }: View): unknown => this.parentOf(tag)?.component ?? null,
    getChildNodes: ({ tag }: View): unknown[] =>
      this.find((view) => view.tag === tag)?.children.map(({ component }) => component) ?? [],
    isConnected: ({ tag }: View): boolean => this.parentOf(tag) !== undefined,
    getBoundingClientRect: () => [x, y, width, height],
    getInnerSize: () => [width, height],
    getScrollPosition: () => [0, 0],
    getScrollSize: () => [screen.width, 2000],
    measure: (_: View, take: (...place: number[]) => void) => take(0, 0, width, height, x, y),
    measureInWindow: (_: View, take: (...place: number[]) => void) => take(x, y, width, height),
    measureLayout: (_: View, __: View, ___: () => void, take: (...place: number[]) => void) =>
      take(x, y, width, height),
  };

  private parentOf(tag: number): View | undefined {
    const add = (parent: View) => {
      for (const child of parent.children) {
        this.parents?.set(child.tag, parent);
        add(child);
      }
    };
    if (!this.parents) {
      this.parents = new Map();
      this.drawn.forEach(add);
    }
    return this.parents.get(tag);
  }

  private find(fits: (view: View) => boolean, among = this.drawn): View | undefined {
    for (const view of among) {
      const found = fits(view) ? view : this.find(fits, view.children);
      if (found) return found;
    }
    return undefined;
  }
}
