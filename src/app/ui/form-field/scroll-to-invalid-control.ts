import { Directive, ElementRef, inject } from '@angular/core';
import { FormGroupDirective } from '@angular/forms';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { isShown, leadToMistake } from './lead-to-mistake';

/** When the traveller submits an invalid form, scrolls to the first mistake and focuses it. */
@Directive({ selector: 'form[bookingMobileScrollToInvalidControl]', host: { '(submit)': 'showFirstMistake()' } })
export class ScrollToInvalidControl {
  private readonly form = inject(FormGroupDirective);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  protected showFirstMistake() {
    if (this.form.invalid) leadToMistake(() => this.findFirstMistake(), this.behavior);
  }

  private findFirstMistake() {
    // Angular marks both a group and the invalid control inside it. Only the control is wanted.
    return [...this.element.querySelectorAll<HTMLElement>('.ng-invalid')].find(
      (each) => !each.querySelector('.ng-invalid') && isShown(each),
    );
  }
}
