/** Ends when the first page stands on screen. What the traveller doesn't wait for is loaded after it. */
export const firstScreen = new Promise<void>((resolve) => {
  document.addEventListener('ionViewDidEnter', () => resolve(), { capture: true, once: true });
});

const LATEST_START_MILLIS = 8000;

/** When those who send reports are loaded: a start that fails never has a first page, and must be told of all the same. */
export const timeToReport = () => Promise.race([firstScreen, new Promise<void>((resolve) => setTimeout(resolve, LATEST_START_MILLIS))]);
