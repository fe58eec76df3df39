import { CurrencyPipe, NgTemplateOutlet, TitleCasePipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { Collapse } from '../../ui/collapse/collapse';
import { CheckCircleIcon } from '../../ui/icons/check-circle-icon';
import { BuddyRow } from './buddy-row';
import { CardmemberRow } from './cardmember-row';
import { FigureBefore } from './figure-before';
import { PointsPipe } from './points-pipe';
import { PriceRow } from './price-row';
import { PromoRow } from './promo-row';
import { ToggleRow } from './toggle-row';
import type { TripTotalData } from './trip-total-data';

/** The price of the flights: each with its fare, bundle and discounts, followed by their taxes. */
@Component({
  selector: 'shared-trip-total-flights',
  imports: [
    BuddyRow,
    CardmemberRow,
    CheckCircleIcon,
    Collapse,
    CurrencyPipe,
    FigureBefore,
    NgTemplateOutlet,
    PointsPipe,
    PriceRow,
    PromoRow,
    TitleCasePipe,
    ToggleRow,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './trip-total-flights-section.html',
})
export class TripTotalFlightsSection {
  readonly data = input.required<TripTotalData>();
  readonly expanded = input(false, { transform: booleanAttribute });

  readonly toggled = output();

  protected readonly flights = computed(() => this.data().flights);
  protected readonly inPoints = computed(() => this.data().useTavroPointsCurrency);
  /** Without anything else to show, the flights stay open. */
  protected readonly showFlightsToggle = computed(() => this.data().addOnsSubtotal > 0 || !!this.data().cardholderDiscount);
  protected readonly isListOpen = computed(() => !this.showFlightsToggle() || this.expanded());
  protected readonly before = computed(() => (this.data().buddyDiscount ?? this.data().flightPromo)?.originalTotal);
  protected readonly taxesExpanded = signal(false);
}
