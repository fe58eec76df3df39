import { Directive, effect, inject, input, TemplateRef, untracked, ViewContainerRef } from '@angular/core';
import { Spinner } from '../../../ui/buttons/spinner';

/** Shows a piece of the screen, or a ring in its place while that is loading. */
@Directive({ selector: '[sharedLoading]' })
export class SharedLoading {
  private readonly place = inject(ViewContainerRef);
  private readonly content = inject<TemplateRef<unknown>>(TemplateRef);

  readonly sharedLoading = input.required<boolean>();
  readonly sharedLoadingSpinnerColor = input('qira');
  readonly sharedLoadingSpinnerSize = input(90);
  /** Sets the ring into the upper part of a page that is otherwise empty. */
  readonly sharedLoadingFullPage = input(false);

  constructor() {
    effect(() => {
      const look = { color: this.sharedLoadingSpinnerColor(), size: this.sharedLoadingSpinnerSize() };
      const [isLoading, isFullPage] = [this.sharedLoading(), this.sharedLoadingFullPage()];
      untracked(() => {
        this.place.clear();
        if (!isLoading) {
          this.place.createEmbeddedView(this.content);
          return;
        }
        const spinner = this.place.createComponent(Spinner);
        Object.entries(look).forEach(([name, value]) => spinner.setInput(name, value));
        if (isFullPage) (spinner.location.nativeElement as HTMLElement).classList.add('mx-auto', 'mt-[20vh]', 'mb-[80vh]');
      });
    });
  }
}
