import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * Keeps fields from being edited while they are being saved, because the save wouldn't include the change. Browsers take the focus away
 * from a field that is held still, so it gets the focus back.
 */
@Directive({ selector: '[appStillWhile]' })
export class StillWhile {
  readonly appStillWhile = input.required<boolean>();

  constructor() {
    const fields = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let focused: HTMLElement | undefined;
    effect(() => {
      const isStill = this.appStillWhile();
      if (isStill) focused = fields.querySelector<HTMLElement>(':focus') ?? undefined;
      fields.inert = isStill;
      if (!isStill && document.activeElement === document.body) focused?.focus({ preventScroll: true });
    });
  }
}
