import type { Page } from '@playwright/test';

/** What `npm run phone` puts into a native project. The airline adds Google's files, and with them messaging, and plugins of its own. */
const PLUGINS = [
  ...['App', 'Browser', 'Clipboard', 'Device', 'FirebaseAnalytics', 'Geolocation', 'Keyboard', 'NativeSettings', 'Network'],
  ...['Preferences', 'ScreenBrightness', 'SecureStorage', 'SplashScreen', 'StatusBar', 'SystemBars'],
];

type Implementations = Record<string, unknown>;
type Register = (name: string, implementations?: Implementations) => unknown;

/**
 * Makes the app believe that it runs on a phone. The project's plugins answer as in a browser, and all others are missing. Credentials have
 * a store of their own, which outlives the page, and the test can open the app by a link.
 */
export const actAsPhone = (page: Page, platform: 'android' | 'ios' = 'android') => {
  const phone = { name: platform, plugins: PLUGINS };
  return page.addInitScript(({ name: platform, plugins }) => {
    const entry = (key: string) => `credential ${key}`;
    const kept = () => Object.keys(localStorage).filter((key) => key.startsWith(entry('')));
    const answers: Record<string, (options: { prefixedKey: string; data: string }) => unknown> = {
      internalGetItem: ({ prefixedKey }) => ({ data: localStorage.getItem(entry(prefixedKey)) }),
      internalSetItem: ({ prefixedKey, data }) => localStorage.setItem(entry(prefixedKey), data),
      internalRemoveItem: ({ prefixedKey }) => {
        const success = localStorage.getItem(entry(prefixedKey)) !== null;
        localStorage.removeItem(entry(prefixedKey));
        return { success };
      },
      internalGetPrefixedKeys: () => ({ keys: kept().map((key) => key.slice(entry('').length)) }),
      internalClearItemsWithPrefix: () => kept().forEach((key) => localStorage.removeItem(key)),
      minimizeApp: () => void Object.assign(window, { isInBackground: true }),
    };
    const methods = Object.keys(answers).map((name) => ({ name, rtype: 'promise' }));

    // Keeps links until the app listens.
    const links: string[] = [];
    let follow: ((event: { url: string }) => void) | undefined;
    const openLink = (url: string) => (follow ? follow({ url }) : void links.push(url));
    const listen = (_plugin: string, method: string, { eventName }: { eventName: string }, callback: typeof follow) => {
      if (method === 'addListener' && eventName === 'appUrlOpen') {
        follow = callback;
        links.splice(0).forEach(openLink);
      }
      return eventName;
    };

    // Stands in for plugins without a version for browsers. It must not look like a promise.
    const silent = new Proxy({}, { get: (_, method) => (method === 'then' ? undefined : () => Promise.resolve({})) });
    const registerAsOnPhone =
      (register: Register): Register =>
      (name, { web = silent, ...others } = {}) =>
        register(name, plugins.includes(name) ? { [platform]: web, ...others } : others);
    let register: Register;

    Object.assign(window, {
      openLink,
      CapacitorCustomPlatform: { name: platform },
      Capacitor: {
        PluginHeaders: [
          { name: 'SecureStorage', methods },
          { name: 'App', methods: [...methods, ...['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' }))] },
        ],
        nativePromise: (_plugin: string, method: string, options: never) => Promise.resolve(answers[method]!(options)),
        nativeCallback: listen,
        // Capacitor puts its own function here.
        set registerPlugin(original: Register) {
          register = registerAsOnPhone(original);
        },
        get registerPlugin() {
          return register;
        },
        set isPluginAvailable(_: unknown) {
          // A phone also knows the plugins that the app hasn't loaded yet.
        },
        get isPluginAvailable() {
          return (name: string) => plugins.includes(name);
        },
      },
    });
  }, phone);
};

/** Presses the phone's own Back button. */
export const pressPhoneBack = (page: Page) => page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));

interface Point {
  x: number;
  y: number;
}

/** Moves a finger to the right. From the left edge, this is an iPhone's way back. */
export async function swipeRight(page: Page, from: Point = { x: 8, y: 400 }) {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [from]);
  for (const way of [40, 80, 120, 160]) await touch('touchMove', [{ x: from.x + way, y: from.y }]);
  await touch('touchEnd', []);
  await session.detach();
}

/** Whether the app has gone to the background since its page was loaded. */
export const isInBackground = (page: Page) => page.evaluate(() => 'isInBackground' in window);

/** Opens the app by a link that was pressed elsewhere on the phone. */
export const followLink = (page: Page, link: string) =>
  page.evaluate((url) => (window as unknown as { openLink: (url: string) => void }).openLink(url), link);
