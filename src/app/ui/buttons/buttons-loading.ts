import { LiveAnnouncer } from '@angular/cdk/a11y';
import { booleanAttribute, Directive, effect, inject, input } from '@angular/core';

/** Shows that a button's work is under way, in the button's own size. It disables nothing: bind `disabled` beside it. */
@Directive({ selector: 'button[sharedButtonsLoading]', host: { '[class.kit-button-loading]': 'sharedButtonsLoading()' } })
export class ButtonsLoading {
  readonly sharedButtonsLoading = input(false, { transform: booleanAttribute });
  readonly startLoadingVoiceover = input('Loading');
  readonly endLoadingVoiceover = input('Loading complete');

  constructor() {
    const announcer = inject(LiveAnnouncer);
    let wasLoading = false;
    effect(() => {
      const isLoading = this.sharedButtonsLoading();
      const words = isLoading ? this.startLoadingVoiceover() : this.endLoadingVoiceover();
      // Said once: left in the page, it would be read again at its end.
      if (isLoading || wasLoading) void announcer.announce(words, 2000);
      wasLoading = isLoading;
    });
  }
}
