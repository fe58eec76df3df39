import { bootstrapApplication } from '@angular/platform-browser';
import { App } from './app/shell/app';
import { providers } from './app/shell/providers';

// One frame later, so that the plain frame of index.html is painted before the scripts take the processor.
requestAnimationFrame(() =>
  setTimeout(() => {
    bootstrapApplication(App, { providers }).catch((error: unknown) => console.error(error));
  }),
);

// Any page may be the first. Its event does not bubble, and the page shows one frame after it.
document.addEventListener('ionViewDidEnter', () => requestAnimationFrame(() => document.querySelector('.first-frame')?.remove()), {
  capture: true,
  once: true,
});
