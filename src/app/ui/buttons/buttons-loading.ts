import { booleanAttribute, Directive, effect, ElementRef, inject, Injector, input } from '@angular/core';
import { lazily } from '../../platform/loading/lazily';

/**
 * Shows that a button's work is under way, in the button's own size, and takes no press meanwhile.
 * It isn't disabled for it: the keyboard would be lost.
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
    // First of all listeners, so that neither the page nor the form around it hears of the press.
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
      // Said once: left in the page, it would be read again at its end.
      if (isLoading || wasLoading) announce(words).catch(() => undefined);
      wasLoading = isLoading;
    });
  }
}
