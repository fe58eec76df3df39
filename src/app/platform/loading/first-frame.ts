/** A browser that lost its network before it had all scripts of the first page begins anew. */
const startAnew = () => location.reload();

/** Keeps the plain frame of index.html until the first page, or whatever else has something to show, takes its place. */
export function keepFirstFrame() {
  window.addEventListener('online', startAnew);
  // Any page may be the first. Its event does not bubble, and the page shows one frame after it.
  document.addEventListener('ionViewDidEnter', dropFirstFrame, { capture: true, once: true });
}

/** From now on a change of network begins nothing anew: a trip may be on its way already. */
export function dropFirstFrame() {
  window.removeEventListener('online', startAnew);
  requestAnimationFrame(() => document.querySelector('.first-frame')?.remove());
}
