import type { Page } from '@playwright/test';

/**
 * Makes the app believe that it runs on a phone. Most plugins answer as in a browser, but credentials have a store of their own, and the
 * test can open the app by a link.
 */
export const actAsPhone = (page: Page) =>
  page.addInitScript(() => {
    const credentials = new Map<string, string>();
    const answers: Record<string, (options: { prefixedKey: string; data: string }) => unknown> = {
      internalGetItem: ({ prefixedKey }) => ({ data: credentials.get(prefixedKey) ?? null }),
      internalSetItem: ({ prefixedKey, data }) => void credentials.set(prefixedKey, data),
      internalRemoveItem: ({ prefixedKey }) => ({ success: credentials.delete(prefixedKey) }),
      internalGetPrefixedKeys: () => ({ keys: [...credentials.keys()] }),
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

    Object.assign(window, {
      openLink,
      CapacitorCustomPlatform: { name: 'android' },
      Capacitor: {
        PluginHeaders: [
          { name: 'SecureStorage', methods },
          { name: 'App', methods: ['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' })) },
        ],
        nativePromise: (_plugin: string, method: string, options: never) => Promise.resolve(answers[method]!(options)),
        nativeCallback: listen,
      },
    });
  });

/** Opens the app by a link that was pressed elsewhere on the phone. */
export const followLink = (page: Page, link: string) =>
  page.evaluate((url) => (window as unknown as { openLink: (url: string) => void }).openLink(url), link);
