import { bootstrapApplication } from '@angular/platform-browser';
import { App } from './app/shell/app';
import { providers } from './app/shell/providers';

// One frame later, so that the plain frame of index.html is painted before the scripts take the processor.
requestAnimationFrame(() =>
  setTimeout(() => {
    bootstrapApplication(App, { providers }).catch((error: unknown) => console.error(error));
  }),
);

// A browser that lost its network before it had all scripts of the first page begins anew.
const startAnew = () => location.reload();
window.addEventListener('online', startAnew);

// Any page may be the first. Its event does not bubble, and the page shows one frame after it.
const showPage = () => {
  window.removeEventListener('online', startAnew);
  requestAnimationFrame(() => document.querySelector('.first-frame')?.remove());
};
document.addEventListener('ionViewDidEnter', showPage, { capture: true, once: true });
