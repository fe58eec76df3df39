import { CdkTrapFocus } from '@angular/cdk/a11y';
import type { ElementRef } from '@angular/core';
import { afterRenderEffect, ChangeDetectionStrategy, Component, model, viewChild } from '@angular/core';
import { XMarkIcon } from '../../../ui/icons/x-mark-icon';
import { closeOnBack } from '../../../ui/modal/close-on-back';

/** Slides the filters over the hotels on a phone. The chosen filters stay when it is closed. */
@Component({
  selector: 'app-filter-drawer',
  imports: [CdkTrapFocus, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'fixed inset-0 top-[env(safe-area-inset-top)] z-50 overflow-hidden',
    // Visible at once, because a hidden button can't take the focus.
    '[class]': 'isOpen() ? "covers-page" : "invisible transition-[visibility] duration-300"',
    '(keydown.escape)': 'isOpen.set(false)',
  },
  template: `
    <button
      type="button"
      tabindex="-1"
      aria-label="Close filters"
      class="absolute inset-0 w-full bg-status/70 transition-opacity duration-300"
      [class.opacity-0]="!isOpen()"
      (click)="isOpen.set(false)"
    ></button>
    <div
      role="dialog"
      aria-modal="true"
      aria-label="Filter By"
      class="absolute inset-y-0 right-0 w-[85%] overflow-y-auto bg-white px-4 pb-6 transition-transform duration-300 sm:w-100"
      [class.translate-x-full]="!isOpen()"
      [cdkTrapFocus]="isOpen()"
    >
      <div class="sticky top-0 z-1 flex items-center justify-between bg-white py-2">
        <h2 class="text-lg">Filter By:</h2>
        <button #close type="button" class="-me-2 grid size-11 place-items-center" aria-label="Close filters" (click)="isOpen.set(false)">
          <shared-x-mark-icon />
        </button>
      </div>
      <ng-content />
    </div>
  `,
})
export class FilterDrawer {
  readonly isOpen = model(false);

  private readonly close = viewChild.required<ElementRef<HTMLElement>>('close');

  constructor() {
    closeOnBack(this.isOpen, () => this.isOpen.set(false));
    let opener: Element | null = null;
    afterRenderEffect(() => {
      if (this.isOpen()) {
        opener = document.activeElement;
        this.close().nativeElement.focus({ preventScroll: true });
      } else if (opener instanceof HTMLElement) opener.focus({ preventScroll: true });
    });
  }
}
