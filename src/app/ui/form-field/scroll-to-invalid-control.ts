import { Directive, ElementRef, inject } from '@angular/core';
import { FormGroupDirective } from '@angular/forms';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { isShown, leadToMistake } from './lead-to-mistake';

/** When a form is sent off with a mistake in it, leads the traveller to the first one. */
@Directive({ selector: 'form[bookingMobileScrollToInvalidControl]', host: { '(submit)': 'showFirstMistake()' } })
export class ScrollToInvalidControl {
  private readonly form = inject(FormGroupDirective);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  protected showFirstMistake() {
    if (this.form.invalid) leadToMistake(() => this.findFirstMistake(), this.behavior);
  }

  private findFirstMistake() {
    // A group is marked as well as the control inside it that is wrong.
    return [...this.element.querySelectorAll<HTMLElement>('.ng-invalid')].find(
      (each) => !each.querySelector('.ng-invalid') && isShown(each),
    );
  }
}
