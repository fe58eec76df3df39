import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { map, take } from 'rxjs';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FormCheckboxV3 } from '../../ui/checkbox/form-checkbox-v3';
import { AlternateFlight } from './alternate-flight';
import { BidIntro } from './bid-intro';
import { OvercapacityService } from './overcapacity-service';

/** Summarises the bid before it is submitted, with what guests have to know about it. */
@Component({
  selector: 'shared-bid-confirm-page',
  imports: [AlternateFlight, BidIntro, CheckboxInput, FormCheckboxV3, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-bid-intro [heading]="showTitle() && 'Confirm Your Bid'" />
    <section class="my-4 flex flex-col gap-4">
      <div class="card">
        <p class="text-sm text-muted">You Would Receive</p>
        <p class="font-heading text-xl font-semibold text-ink-navy">\${{ totalCompensation() }} in Flight Credits</p>
      </div>
      <div>
        <p class="mb-1 text-sm text-muted">Proposed Flight Change</p>
        @if (bid?.alternateFlight; as journey) {
          <shared-alternate-flight
            isSelected
            showDateInfo
            [selectable]="false"
            [journey]="journey"
            [currentFlightDeparture]="bid?.currentFlight?.designator?.departure ?? ''"
          />
        }
      </div>
    </section>
    <form class="card" [formGroup]="bidConfirmForm">
      <p class="font-semibold text-ink-navy">Please confirm your selection to be added to the volunteer list</p>
      <hr class="my-4 border-line" />
      <shared-form-checkbox-v3 alignTop>
        <input type="checkbox" sharedCheckbox id="isUnderstood" aria-label="Is Understood" formControlName="isUnderstood" />
        <label for="isUnderstood" class="text-sm">
          I understand that volunteering does not guarantee a change to my flight. I will plan to travel on my original flight and arrive at
          the departure gate on time. Tavro will notify me at the gate if I'm selected as a volunteer.
          <br /><br />
          If I am rebooked, Tavro will make every effort to match my original preferences, such as seat selections or lap infant
          arrangements, but the exact same options may not always be available.
        </label>
      </shared-form-checkbox-v3>
    </form>
  `,
})
export class BidConfirm {
  private readonly bids = inject(OvercapacityService);

  readonly showTitle = input.required({ transform: booleanAttribute });

  protected readonly bidConfirmForm = new FormGroup({ isUnderstood: new FormControl(false, Validators.requiredTrue) });
  readonly canContinue = toSignal(this.bidConfirmForm.valueChanges.pipe(map(({ isUnderstood }) => !!isUnderstood)), {
    initialValue: false,
  });

  protected readonly bid = this.bids.overcapacityConfig;
  private readonly numberOfGuests = toSignal(this.bids.getNumberOfGuests().pipe(take(1)), { initialValue: 0 });
  protected readonly totalCompensation = computed(() => (this.bid?.bidCompensation ?? 0) * this.numberOfGuests());
}
