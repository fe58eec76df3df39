/** If the browser loses its network while the first page is loading, the app reloads as soon as it is online again. */
const startAnew = () => location.reload();

/** Keeps the plain frame of index.html until the first page, or another part of the app, has something to show. */
export function keepFirstFrame() {
  window.addEventListener('online', startAnew);
  // Any page may be the first. Its event doesn't bubble, and the page appears one frame later.
  document.addEventListener('ionViewDidEnter', dropFirstFrame, { capture: true, once: true });
}

/** From now on a change of network doesn't reload the app, because the traveller may already be booking a trip. */
export function dropFirstFrame() {
  window.removeEventListener('online', startAnew);
  requestAnimationFrame(() => document.querySelector('.first-frame')?.remove());
}
