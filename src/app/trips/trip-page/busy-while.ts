import { Directive, ElementRef, inject, input } from '@angular/core';

/** Dims the cards of a part of the page while something is under way, and takes no press there. Focus and place stay for who comes back. */
@Directive({
  selector: '[appBusyWhile]',
  host: {
    class: '[&_.card]:relative',
    // One veil a card, and no fading: to dim all that stands in them holds up the answer to the tap.
    '[class]':
      "appBusyWhile() ? '[&_.card]:after:absolute [&_.card]:after:inset-0 [&_.card]:after:rounded-card [&_.card]:after:bg-white/50' : ''",
    '[attr.aria-busy]': 'appBusyWhile()',
  },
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
