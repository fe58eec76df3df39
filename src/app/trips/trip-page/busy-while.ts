import { Directive, ElementRef, inject, input } from '@angular/core';

/** Dims a part of the page while something is under way, and takes no press there. Focus and place stay, which the traveller comes back to. */
@Directive({
  selector: '[appBusyWhile]',
  host: { class: 'transition-opacity', '[class.opacity-50]': 'appBusyWhile()', '[attr.aria-busy]': 'appBusyWhile()' },
})
export class BusyWhile {
  readonly appBusyWhile = input.required<boolean>();

  constructor() {
    const stop = (event: Event) => {
      if (!this.appBusyWhile()) return;
      event.preventDefault();
      event.stopPropagation();
    };
    // On the way down: what lies inside never hears of the press.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', stop, { capture: true });
  }
}
