import { DOCUMENT, inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';
import { PREFERS_REDUCED_MOTION } from '../core/config/prefers-reduced-motion';

/** The kit's own swipe can neither lead to another tab nor ask before leaving. See `goBackBySwipe`. */
const settings = { mode: 'ios', useSetInputAPI: true, hardwareBackButton: true, swipeBackEnabled: false } as const;
const settingsNow = () => (inject(PREFERS_REDUCED_MOTION) ? { ...settings, animated: false } : settings);

/** The phone kit's own providers except modals and popovers, which would make up a tenth of the first screen's script. */
export const providePhoneKit = () =>
  makeEnvironmentProviders([
    { provide: ConfigToken, useFactory: settingsNow },
    AngularDelegate,
    provideComponentInputBinding(),
    provideAppInitializer(() => {
      // The kit's styles hide its elements until a server has rendered them, which never happens here. This class shows them.
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      initialize(settingsNow());
    }),
  ]);
