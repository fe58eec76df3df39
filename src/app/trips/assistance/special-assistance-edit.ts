import { afterNextRender, ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { SpecialAssistanceComponent } from '../../booking/assistance/special-assistance';
import { SpecialAssistanceService } from '../../booking/assistance/special-assistance-service';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import type { Passenger } from '../../core/model/booking/booking';
import { findFirstMistake, leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';

/** The assistance of all guests in one form, which is validated as a whole. */
@Component({
  selector: 'shared-feature-special-assistance-edit',
  imports: [ReactiveFormsModule, ScrollToInvalidControl, SpecialAssistanceComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <form
      id="assistance-form"
      novalidate
      class="flex flex-col gap-3"
      bookingMobileScrollToInvalidControl
      [formGroup]="parentForm"
      (ngSubmit)="onSaveChanges()"
    >
      @for (guest of passengers(); track guest.passengerKey) {
        <section class="card">
          <h2 class="mb-2 text-lg leading-6">{{ guest.name?.first }} {{ guest.name?.last }}</h2>
          <shared-feature-special-assistance [parentForm]="parentForm" [passengerKey]="guest.passengerKey" [showDropdown]="false" />
        </section>
      }
    </form>
  `,
})
export class SpecialAssistanceEditComponent {
  private readonly assistance = inject(SpecialAssistanceService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  readonly passengers = input.required<readonly Passenger[]>();
  /** The guest whose assistance comes into view first. */
  readonly guestToEdit = input<string | null>(null);
  /** Emits when the form is complete. */
  readonly saveChanges = output();

  protected readonly parentForm = new FormGroup({});

  constructor() {
    afterNextRender(() => {
      const at = this.passengers().findIndex(({ passengerKey }) => passengerKey === this.guestToEdit());
      // Above the first guest is the page's title.
      if (at > 0) this.element.querySelectorAll('section')[at]!.scrollIntoView({ block: 'start' });
    });
  }

  protected onSaveChanges() {
    if (this.canSubmit()) this.saveChanges.emit();
    else this.parentForm.markAllAsTouched();
  }

  private canSubmit(): boolean {
    if (this.parentForm.invalid) return false;
    if (this.assistance.validateSubOptions()) return true;
    leadToMistake(() => findFirstMistake(this.element), this.behavior);
    return false;
  }
}
