import { bootstrapApplication } from '@angular/platform-browser';
import { forgetDeletedApp } from './app/core/identity/secure-token-store';
import { keepTranslationsCurrent } from './app/platform/browser/translated-texts';
import { keepFirstFrame } from './app/platform/loading/first-frame';
import { restoreLostSession } from './app/platform/storage/session-storage';
import { App } from './app/shell/app';
import { providers } from './app/shell/providers';

// Waits for one frame, so that the browser paints the plain frame of index.html before the scripts keep the processor busy.
requestAnimationFrame(() =>
  setTimeout(() => {
    Promise.all([restoreLostSession(), forgetDeletedApp()])
      .then(() => bootstrapApplication(App, { providers }))
      .catch((error: unknown) => console.error(error));
  }),
);

keepFirstFrame();
keepTranslationsCurrent();
