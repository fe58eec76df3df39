import { bootstrapApplication } from '@angular/platform-browser';
import { keepFirstFrame } from './app/platform/loading/first-frame';
import { App } from './app/shell/app';
import { providers } from './app/shell/providers';

// One frame later, so that the plain frame of index.html is painted before the scripts take the processor.
requestAnimationFrame(() =>
  setTimeout(() => {
    bootstrapApplication(App, { providers }).catch((error: unknown) => console.error(error));
  }),
);

keepFirstFrame();
