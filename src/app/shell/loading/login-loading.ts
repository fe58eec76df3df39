import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, EnvironmentInjector, inject } from '@angular/core';
import { dropFirstFrame } from '../../platform/loading/first-frame';
import { Spinner } from '../../ui/buttons/spinner';
import { focusTitleIfLost } from '../../ui/header/focus-heading';

/** Replaces every page while a login on the identity provider's pages is being completed. */
@Component({
  selector: 'shared-login-loading',
  imports: [Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'fixed inset-0 flex flex-col items-center justify-center gap-6 bg-white', role: 'status' },
  template: `
    <img src="assets/images/LogoWithTagline.svg" width="244" height="100" alt="Tavro Airways" />
    <shared-spinner color="medium" size="40" />
    <p class="px-4 text-center text-xl font-semibold text-ink-navy">Hello! We are logging you in.</p>
  `,
})
export class LoginLoading {
  constructor() {
    dropFirstFrame();
    const injector = inject(EnvironmentInjector);
    // The page below was hidden when it opened, so its title could not take the focus.
    inject(DestroyRef).onDestroy(() => afterNextRender(focusTitleIfLost, { injector }));
  }
}
