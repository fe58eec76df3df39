import '@capacitor/core';
import { afterAll, afterEach, vi } from 'vitest';

// Under test a plugin of the phone's brings this kit along a second time. Through the window it would empty the first one's list of plugins.
Object.defineProperty(globalThis, 'Capacitor', { configurable: true, get: () => undefined, set: () => undefined });

// Spec files share one window: what one leaves behind would meet the next.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  localStorage.clear();
  sessionStorage.clear();
  document.querySelectorAll('ion-modal, ion-alert, ion-popover, .cdk-overlay-container').forEach((overlay) => overlay.remove());
});

// By itself it gives up after a second, which on a busy machine says nothing.
const { waitFor } = vi;
vi.waitFor = (callback, options) => waitFor(callback, typeof options === 'number' ? options : { timeout: 20_000, ...options });
afterAll(() => void (vi.waitFor = waitFor));

// jsdom counts its frames by the interval that it finds. One begun while a test fakes intervals would be the last of this window.
const { setTimeout: later, clearTimeout: never } = globalThis;
globalThis.requestAnimationFrame = (callback) => Number(later(() => callback(performance.now()), 1000 / 60));
globalThis.cancelAnimationFrame = (frame) => never(frame);

// What jsdom lacks and the screens ask for.
class Observer {
  observe() {}
  unobserve() {}
  disconnect() {}
  takeRecords() {
    return [];
  }
}
globalThis.ResizeObserver ??= Observer;
globalThis.IntersectionObserver ??= Observer as unknown as typeof IntersectionObserver;
globalThis.matchMedia ??= ((media: string) => ({
  matches: false,
  media,
  onchange: null,
  addListener() {},
  removeListener() {},
  addEventListener() {},
  removeEventListener() {},
  dispatchEvent: () => true,
})) as typeof matchMedia;
(globalThis as { CSS?: unknown }).CSS ??= { supports: () => true };
Element.prototype.scrollIntoView ??= () => {};
Element.prototype.scrollTo ??= () => {};
