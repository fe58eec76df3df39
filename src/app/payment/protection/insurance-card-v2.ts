import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl, FormGroup } from '@angular/forms';
import { map, startWith, switchMap, tap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { ViewEvents } from '../../core/analytics/views/view-events';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { RadioInput } from '../../ui/form-field/radio-input';
import { ArrowPathIcon } from '../../ui/icons/arrow-path-icon';
import { BoardingPassIcon } from '../../ui/icons/boarding-pass-icon';
import { CheckedBagIconPlain } from '../../ui/icons/checked-bag-icon-plain';
import { ClockIcon } from '../../ui/icons/clock-icon';
import { Callout } from '../../widgets/callout/callout';
import { FoldLine } from '../summary/fold-line';

const { insurancePlanSite, insurerSite } = environment.contacts;

/** The insurer's documents. */
export const policyOfInsuranceUrl =
  `${insurancePlanSite}/Product/FileRetrieval.aspx` +
  '?CountryCode=US&StateCode=AL&ProductCode=009542&PlanCode=NW21&FileType=PROD_PLAN_MAP';
export const importantDisclosuresUrl = `${insurerSite}/legal/disclaimer`;

/**
 * Offers trip protection and asks for a Yes or No. The insurer's own page may replace the description of the plan, but the answer is always
 * given here.
 */
@Component({
  selector: 'shared-insurance-card-v2',
  imports: [ArrowPathIcon, BoardingPassIcon, Callout, CheckedBagIconPlain, ClockIcon, CurrencyPipe, FoldLine, Hyperlink, RadioInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '(click)': 'followLink($event)' },
  templateUrl: './insurance-card.html',
})
export class InsuranceCardV2 {
  private readonly insurance = inject(TcInsuranceService);
  private readonly events = inject(ViewEvents);

  readonly insuranceForm = input.required<FormGroup<{ insuranceSelection: FormControl<InsuranceSelectionEnum> }>>();
  /** In dollars: the price that the plan insures, and the price of the plan. */
  readonly totalPrice = input.required<number>();
  readonly insurancePrice = input.required<number>();
  /** The trip is being paid with a newly granted card, which can't pay for trip protection. */
  readonly instantCreditErrorState = input(false, { transform: booleanAttribute });
  /** The wallet that the traveller has chosen, if any. No wallet can pay for trip protection. */
  readonly walletName = input<string>();

  /** The address of a document to open. */
  readonly linkClicked = output<string>();

  protected readonly InsuranceSelectionEnum = InsuranceSelectionEnum;
  protected readonly policyOfInsuranceUrl = policyOfInsuranceUrl;
  protected readonly importantDisclosuresUrl = importantDisclosuresUrl;
  protected readonly row =
    'flex min-h-13 cursor-pointer items-center gap-3 rounded-xl border border-field px-3.5 py-1.5 text-[0.9375rem] leading-5 font-semibold text-ink ' +
    'has-checked:border-primary has-checked:bg-tint/50 has-checked:outline has-checked:outline-primary';
  protected readonly texts = { required: 'Select Yes or No to continue', no: 'No, I will travel without this insurance plan' };

  /** A traveller who has switched from a wallet to a card for the protection can still read why. */
  protected readonly walletCalloutName = linkedSignal<string | undefined, string | undefined>({
    source: this.walletName,
    computation: (name, previous) => name ?? previous?.value,
  });

  private readonly control = computed(() => this.insuranceForm().controls.insuranceSelection);
  private readonly state = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => ({ selection: control.value, isMissing: control.invalid && control.touched })),
        ),
      ),
    ),
  );
  protected readonly selection = computed(() => this.state()?.selection);
  protected readonly isProtected = computed(() => this.selection() === InsuranceSelectionEnum.Yes);
  protected readonly isMissing = computed(() => !!this.state()?.isMissing);

  private hasSentViewItem = false;
  private readonly quote = toSignal(
    this.insurance.optimizationQuote$.pipe(
      map((quote) => ({ html: quote?.html ?? '' })),
      tap(() => this.sendViewItemEvent()),
    ),
  );
  protected readonly isLoaded = computed(() => !!this.quote());
  protected readonly html = computed(() => (this.instantCreditErrorState() ? '' : this.quote()?.html));

  onRadioClicked(choice: InsuranceSelectionEnum) {
    const control = this.control();
    if (control.value === choice) return;
    this.insurance.isPurchasingInsurance = choice === InsuranceSelectionEnum.Yes;
    control.setValue(choice);
  }

  /** The page opens all links, including the insurer's, because following them here would lose what the traveller has typed. */
  protected followLink(event: Event) {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    if (link.protocol === 'https:') this.linkClicked.emit(link.href);
  }

  /** Sent once for each card, as soon as there is a price. */
  private sendViewItemEvent() {
    this.hasSentViewItem ||= this.events.sendInsuranceViewItemEvent(this.insurance.totalPremium());
  }
}
