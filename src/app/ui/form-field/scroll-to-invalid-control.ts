import { Directive, ElementRef, inject } from '@angular/core';
import { FormGroupDirective } from '@angular/forms';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';

const focusable = 'input, textarea, select, button, [tabindex]';

/** When a form is sent off with a mistake in it, leads the traveller to the first one. */
@Directive({ selector: 'form[bookingMobileScrollToInvalidControl]', host: { '(submit)': 'showFirstMistake()' } })
export class ScrollToInvalidControl {
  private readonly form = inject(FormGroupDirective);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  protected showFirstMistake() {
    if (!this.form.invalid) return;
    // The messages need a moment to appear, as does a mistake that was folded away, and the focus waits until the scroll has ended.
    setTimeout(() => {
      const wrong = this.findFirstMistake();
      wrong?.scrollIntoView({ behavior: this.behavior, block: 'center' });
      setTimeout(
        () => (wrong?.matches(focusable) ? wrong : wrong?.querySelector<HTMLElement>(focusable))?.focus({ preventScroll: true }),
        400,
      );
    }, 100);
  }

  private findFirstMistake() {
    // A group is marked as well as the control inside it that is wrong.
    return [...this.element.querySelectorAll<HTMLElement>('.ng-invalid')].find(
      (each) => !each.querySelector('.ng-invalid') && isShown(each),
    );
  }
}

/** A wrong field in a closed panel can't be led to. Older browsers don't tell. */
const isShown = (element: Partial<HTMLElement>) => element.checkVisibility?.({ visibilityProperty: true }) ?? true;
