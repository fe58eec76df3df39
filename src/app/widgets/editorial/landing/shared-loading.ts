/*
 * Swaps between the template it is placed on and a spinner, by an effect that rebuilds the view
 * container when an input changes. The content is destroyed while loading and created afresh
 * afterwards, so it keeps no state.
 */
import { Directive, effect, inject, input, TemplateRef, untracked, ViewContainerRef } from '@angular/core';
import { Spinner } from '../../../ui/buttons/spinner';

/** Shows its content, or a spinner while the content is loading. */
@Directive({ selector: '[sharedLoading]' })
export class SharedLoading {
  private readonly place = inject(ViewContainerRef);
  private readonly content = inject<TemplateRef<unknown>>(TemplateRef);

  readonly sharedLoading = input.required<boolean>();
  readonly sharedLoadingSpinnerColor = input('qira');
  readonly sharedLoadingSpinnerSize = input(90);
  /** Puts the spinner in the upper part of an otherwise empty page. */
  readonly sharedLoadingFullPage = input(false);

  constructor() {
    effect(() => {
      const look = { color: this.sharedLoadingSpinnerColor(), size: this.sharedLoadingSpinnerSize() };
      const [isLoading, isFullPage] = [this.sharedLoading(), this.sharedLoadingFullPage()];
      // The inputs are read above, where the effect tracks them. Signals read while the views are
      // created must not trigger it again.
      untracked(() => {
        this.place.clear();
        if (!isLoading) {
          this.place.createEmbeddedView(this.content);
          return;
        }
        const spinner = this.place.createComponent(Spinner);
        // The keys of `look` have to equal the names of the Spinner's inputs.
        Object.entries(look).forEach(([name, value]) => spinner.setInput(name, value));
        if (isFullPage) (spinner.location.nativeElement as HTMLElement).classList.add('mx-auto', 'mt-[20vh]', 'mb-[80vh]');
      });
    });
  }
}
