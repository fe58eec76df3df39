import { DestroyRef, Directive, DOCUMENT, ElementRef, inject, input, output } from '@angular/core';

/** Emits when the traveller interacts with something outside the element, by touch, mouse, keyboard or screen reader. */
@Directive({ selector: '[sharedClickout]' })
export class ClickoutDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Other elements that count as inside. */
  readonly clickoutExceptions = input<readonly (Element | null | undefined)[]>([]);

  readonly onClickout = output<Event>();

  constructor() {
    const listeners = new AbortController();
    const report = (event: Event) => {
      const inside = [this.element, ...this.clickoutExceptions()];
      if (!inside.some((each) => each?.contains(event.target as Node))) this.onClickout.emit(event);
    };
    // Runs before the pressed element's own handlers, so that a button outside already works with the updated values.
    for (const type of ['mousedown', 'focusin', 'click'])
      inject(DOCUMENT).addEventListener(type, report, { capture: true, signal: listeners.signal });
    inject(DestroyRef).onDestroy(() => listeners.abort());
  }
}
