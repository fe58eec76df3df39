import { Directive, ElementRef, inject, input } from '@angular/core';

/**
 * Dims the cards in a part of the page during an action and ignores presses there. The elements stay, so that the focus and the scroll
 * position are kept.
 */
@Directive({
  selector: '[appBusyWhile]',
  host: {
    class: '[&_.card]:relative',
    // Covers each card as a whole, without a transition, because dimming all the elements inside would delay the response to the tap.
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
    // Listens in the capture phase, so that the elements inside don't receive the press.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', stop, { capture: true });
  }
}
