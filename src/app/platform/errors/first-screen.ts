/** Resolves when the first page is on screen. Whatever the traveller doesn't wait for loads after that. */
export const firstScreen = new Promise<void>((resolve) => {
  document.addEventListener('ionViewDidEnter', () => resolve(), { capture: true, once: true });
});

const LATEST_START_MILLIS = 8000;

/** When to load the code that sends reports. A start that fails never shows a first page, but must still be reported. */
export const timeToReport = () => Promise.race([firstScreen, new Promise<void>((resolve) => setTimeout(resolve, LATEST_START_MILLIS))]);
