import type { Page } from '@playwright/test';

/** Lets the app take the browser for a phone, whose plugins answer as in a browser; only credentials have a place of their own. */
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
    Object.assign(window, {
      CapacitorCustomPlatform: { name: 'android' },
      Capacitor: {
        PluginHeaders: [{ name: 'SecureStorage', methods }],
        nativePromise: (_plugin: string, method: string, options: never) => Promise.resolve(answers[method]!(options)),
      },
    });
  });

/** Opens the app by a link that was pressed elsewhere on the phone. */
export const followLink = (page: Page, link: string) =>
  page.evaluate((url) => {
    const { Capacitor } = window as unknown as { Capacitor: { Plugins: { App: { notifyListeners: (...event: unknown[]) => void } } } };
    // Kept until the app listens.
    return Capacitor.Plugins.App.notifyListeners('appUrlOpen', { url }, true);
  }, link);
