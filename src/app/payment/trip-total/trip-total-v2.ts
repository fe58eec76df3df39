import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Collapse } from '../../ui/collapse/collapse';
import { getDueOnSite } from './add-on-category';
import { CardmemberRow } from './cardmember-row';
import { PointsEarnedNote } from './points-earned-note';
import { PriceRow } from './price-row';
import type { AddOnCategory } from './trip-total';
import { TripTotalAddonsSection } from './trip-total-addons-section';
import type { TripTotalData } from './trip-total-data';
import { TripTotalDiscountSummary } from './trip-total-discount-summary';
import { TripTotalFlightsSection } from './trip-total-flights-section';
import { TripTotalFooter } from './trip-total-footer';
import { TripTotalHeader } from './trip-total-header';

/** The total and, when opened, its breakdown. Inside a drawer (`mobileApp`) it is always open and has no frame. */
@Component({
  selector: 'shared-trip-total-v2',
  imports: [
    ButtonsPrimary,
    CardmemberRow,
    Collapse,
    CurrencyPipe,
    PointsEarnedNote,
    PriceRow,
    TripTotalAddonsSection,
    TripTotalDiscountSummary,
    TripTotalFlightsSection,
    TripTotalFooter,
    TripTotalHeader,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class.card]': '!mobileApp()' },
  template: `
    <shared-trip-total-header [data]="data()" [expanded]="cardExpanded()" [mobileApp]="mobileApp()" (toggled)="toggleCard()" />
    <shared-collapse [expanded]="cardExpanded()">
      <hr class="mt-1 mb-1 border-line" />
      <shared-trip-total-flights [data]="data()" [expanded]="flightsExpanded()" (toggled)="toggleFlights()" />
      <shared-trip-total-addons
        [data]="data()"
        [expanded]="addOnsExpanded()"
        [expandedCategories]="expandedAddOnCategories()"
        (toggled)="toggleAddOns()"
        (categoryToggle)="toggleAddOnCategory($event)"
      />
      <shared-trip-total-footer [data]="data()" [mobileApp]="mobileApp()" />
    </shared-collapse>
    @if (!mobileApp()) {
      <ng-content select="[tripTotalFlexPay]" />
    }
    @if (!cardExpanded()) {
      @if (data().cardholderDiscount; as saved) {
        <app-cardmember-row unit=" Pts" [points]="saved.discountAmount" />
      }
      <shared-trip-total-discount-summary [data]="data()" />
      @if (data().settled?.length) {
        <!-- The total alone would look like the amount due. -->
        <shared-trip-total-footer [data]="data()" />
      }
    }
    @for (due of dueOnSite(); track due.label) {
      <app-price-row>
        {{ due.label }} <ng-container ngProjectAs="[amount]">{{ due.amount | currency }}</ng-container>
      </app-price-row>
    }
    @if (!mobileApp() && data().tavroPointsEarned; as earned) {
      <app-points-earned-note class="mt-1" [earned]="earned" />
    }
    @if (showContinueButton()) {
      <button sharedButtonsPrimary type="button" class="mt-3 w-full" (click)="continueClicked.emit()">Continue</button>
    }
  `,
})
export class TripTotalV2 {
  readonly data = input.required<TripTotalData>();
  readonly showContinueButton = input(false, { transform: booleanAttribute });
  readonly mobileApp = input(false, { transform: booleanAttribute });

  readonly continueClicked = output();

  protected readonly cardExpanded = linkedSignal(() => this.mobileApp());
  protected readonly flightsExpanded = signal(false);
  protected readonly addOnsExpanded = signal(false);
  /** An add-on that was removed from the trip is closed if it comes back. */
  protected readonly expandedAddOnCategories = linkedSignal<TripTotalData, ReadonlySet<AddOnCategory>>({
    source: this.data,
    computation: ({ addOns }, before) => {
      const open = before?.value ?? new Set<AddOnCategory>();
      return new Set(addOns.map(({ category }) => category).filter((category) => open.has(category)));
    },
  });
  protected readonly dueOnSite = computed(() => getDueOnSite(this.data().addOns));

  protected toggleCard() {
    this.cardExpanded.update((isOpen) => !isOpen);
  }

  protected toggleFlights() {
    this.flightsExpanded.update((isOpen) => !isOpen);
  }

  protected toggleAddOns() {
    this.addOnsExpanded.update((isOpen) => !isOpen);
  }

  protected toggleAddOnCategory(category: AddOnCategory) {
    this.expandedAddOnCategories.update((open) => {
      const others = [...open].filter((each) => each !== category);
      return new Set(open.has(category) ? others : [...others, category]);
    });
  }
}
