import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { maskitoNumberOptionsGenerator, maskitoParseNumber } from '@maskito/kit';
import { map, startWith, take } from 'rxjs';
import { FormInputV3Directive } from '../../ui/form-field/form-input-v3-directive';
import { FormLabelV3Directive } from '../../ui/form-field/form-label-v3-directive';
import { RadioInput } from '../../ui/form-field/radio-input';
import { LOWEST_BID } from './bid-amounts';
import { BidIntro } from './bid-intro';
import { OvercapacityService } from './overcapacity-service';
import { UnmaskHandler } from './unmask-handler';

const CUSTOM = -1;
const HIGHEST_CUSTOM_BID = 1000;

const nanCheck = ({ value }: AbstractControl<number | null>) => (Number.isNaN(value) ? { nan: true } : null);
const ofCustomAmount = [Validators.required, nanCheck, Validators.min(LOWEST_BID)];

/** Asks how much each guest wants for the seat: one of the offered amounts, or a custom one. */
@Component({
  selector: 'shared-bid-compensation-page',
  imports: [BidIntro, FormInputV3Directive, FormLabelV3Directive, MaskitoDirective, RadioInput, ReactiveFormsModule, UnmaskHandler],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './bid-compensation.html',
})
export class BidCompensation {
  private readonly bids = inject(OvercapacityService);

  readonly showTitle = input.required({ transform: booleanAttribute });

  protected readonly bidCompensationForm = new FormGroup({
    compensationOption: new FormControl<number | null>(null, Validators.required),
    compensationAmount: new FormControl<number | null>(null),
  });
  private readonly form = this.bidCompensationForm.controls;
  protected readonly option = toSignal(this.form.compensationOption.valueChanges);
  readonly canContinue = toSignal(
    this.bidCompensationForm.events.pipe(
      startWith(null),
      map(() => this.bidCompensationForm.valid),
    ),
    { requireSync: true },
  );

  protected readonly compensationOptions = toSignal(this.bids.getBidCompensationOptions(), { initialValue: [] });
  protected readonly numberOfGuests = toSignal(this.bids.getNumberOfGuests().pipe(take(1)), { initialValue: 1 });

  protected readonly custom = CUSTOM;
  protected readonly numberMask = maskitoNumberOptionsGenerator({
    thousandSeparator: ',',
    min: 0,
    max: HIGHEST_CUSTOM_BID,
    // Bids are whole dollars. But without its point, a typed "50.00" would become 5,000.
    maximumFractionDigits: 2,
  });
  protected readonly unmaskHandler = (text: string) => Math.floor(maskitoParseNumber(text));

  constructor() {
    const { compensationOption, compensationAmount } = this.form;
    compensationOption.valueChanges.pipe(takeUntilDestroyed()).subscribe((option) => {
      compensationAmount.setValidators(option === CUSTOM ? ofCustomAmount : null);
      compensationAmount.updateValueAndValidity();
    });
    this.takeUpChoice();
  }

  continue() {
    const { compensationOption, compensationAmount } = this.bidCompensationForm.getRawValue();
    const offered = this.compensationOptions();
    const amount = compensationOption === CUSTOM ? compensationAmount : offered[compensationOption ?? CUSTOM];
    void this.bids.placeBid(amount ?? 0, offered);
  }

  /** Restores the amount that was chosen before when the traveller comes back. */
  private takeUpChoice() {
    const amount = this.bids.overcapacityConfig?.bidCompensation;
    if (!amount) return;
    const offered = this.compensationOptions().indexOf(amount);
    this.bidCompensationForm.setValue({ compensationOption: offered, compensationAmount: offered === CUSTOM ? amount : null });
  }
}
