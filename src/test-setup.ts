import '@capacitor/core';
import { afterAll, afterEach, vi } from 'vitest';

// In tests, a native plugin loads Capacitor a second time. Through `window`, the second copy would clear the first one's list of plugins.
Object.defineProperty(globalThis, 'Capacitor', { configurable: true, get: () => undefined, set: () => undefined });

// If the run crashes, nobody else stops its workers. This file runs again for each spec.
if (!process.listenerCount('disconnect')) process.on('disconnect', () => process.kill(process.pid));

// All spec files share one window, so this cleans up for the next one.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  localStorage.clear();
  sessionStorage.clear();
  // Releases a mouse button that the test has left pressed.
  dispatchEvent(new Event('pointercancel'));
  document.querySelectorAll('ion-modal, ion-alert, ion-popover, .cdk-overlay-container').forEach((overlay) => overlay.remove());
});

// The default limit of one second is too short on a busy machine.
const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options) => waitFor(callback, typeof options === 'number' ? options : { timeout: 20_000, ...options });
vi.waitUntil = (callback, options) => waitUntil(callback, typeof options === 'number' ? options : { timeout: 20_000, ...options });
afterAll(() => Object.assign(vi, { waitFor, waitUntil }));

// A script that is still being loaded when a file's tests end would fail, and the next file that needs it would fail with it.
afterAll(() => vi.dynamicImportSettled());

// jsdom uses `setInterval` for its animation frames. If a test has replaced `setInterval` when the first frame is requested, this window
// never gets another frame.
const { setTimeout: later, clearTimeout: never } = globalThis;
globalThis.requestAnimationFrame = (callback) => Number(later(() => callback(performance.now()), 1000 / 60));
globalThis.cancelAnimationFrame = (frame) => never(frame);

// Browser features that the app needs and jsdom lacks.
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
