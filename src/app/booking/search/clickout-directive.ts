import { DestroyRef, Directive, DOCUMENT, ElementRef, inject, input, output } from '@angular/core';

/** Tells when the traveller turns to something outside its element, by touch, mouse, keyboard or a screen reader. */
@Directive({ selector: '[sharedClickout]' })
export class ClickoutDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Elements whose insides count as inside too. */
  readonly clickoutExceptions = input<readonly (Element | null | undefined)[]>([]);

  readonly onClickout = output<Event>();

  constructor() {
    const listeners = new AbortController();
    const report = (event: Event) => {
      const inside = [this.element, ...this.clickoutExceptions()];
      if (!inside.some((each) => each?.contains(event.target as Node))) this.onClickout.emit(event);
    };
    // Before what is pressed hears of it: a button outside acts on what was left behind here.
    for (const type of ['mousedown', 'focusin', 'click'])
      inject(DOCUMENT).addEventListener(type, report, { capture: true, signal: listeners.signal });
    inject(DestroyRef).onDestroy(() => listeners.abort());
  }
}
