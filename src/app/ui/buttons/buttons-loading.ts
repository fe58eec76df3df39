import { booleanAttribute, Directive, effect, ElementRef, inject, Injector, input } from '@angular/core';
import { lazily } from '../../platform/loading/lazily';
import { LoadingButtons } from './loading-buttons';

/**
 * Shows that a button is working, without changing its size, and ignores presses until it has finished. The button isn't disabled, because
 * it would lose the keyboard focus.
 */
@Directive({
  selector: 'button[sharedButtonsLoading]',
  host: { '[class.kit-button-loading]': 'sharedButtonsLoading()', '[attr.aria-disabled]': 'sharedButtonsLoading() || null' },
})
export class ButtonsLoading {
  readonly sharedButtonsLoading = input(false, { transform: booleanAttribute });
  readonly startLoadingVoiceover = input('Loading');
  readonly endLoadingVoiceover = input('Loading complete');

  constructor() {
    inject(LoadingButtons, { optional: true })?.add(this.sharedButtonsLoading);
    // Registered before all other listeners, so that neither the page nor the surrounding form sees the press.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', (event) => {
      if (!this.sharedButtonsLoading()) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    });
    const injector = inject(Injector);
    const announce = async (words: string) => {
      const { LiveAnnouncer } = await lazily(() => import('./announcer'));
      await injector.get(LiveAnnouncer).announce(words, 2000);
    };
    let wasLoading = false;
    effect(() => {
      const isLoading = this.sharedButtonsLoading();
      const words = isLoading ? this.startLoadingVoiceover() : this.endLoadingVoiceover();
      // Clears the announcement after two seconds. Otherwise screen readers would read it again at the end of the page.
      if (isLoading || wasLoading) announce(words).catch(() => undefined);
      wasLoading = isLoading;
    });
  }
}
