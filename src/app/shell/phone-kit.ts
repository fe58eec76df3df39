import { DOCUMENT, inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';

const settings = { mode: 'ios', useSetInputAPI: true, hardwareBackButton: true } as const;

/** What the phone kit provides by itself, but for its modals and popovers: those would come with the first screen, a tenth of all its script. */
export const providePhoneKit = () =>
  makeEnvironmentProviders([
    { provide: ConfigToken, useValue: settings },
    AngularDelegate,
    provideComponentInputBinding(),
    provideAppInitializer(() => {
      // The kit's styles hide its elements until they are drawn on a server, which ours never are.
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      initialize(settings);
    }),
  ]);
