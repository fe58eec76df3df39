/** Ends when the first page stands on screen. What the traveller doesn't wait for is loaded after it. */
export const firstScreen = new Promise<void>((resolve) => {
  document.addEventListener('ionViewDidEnter', () => resolve(), { capture: true, once: true });
});
