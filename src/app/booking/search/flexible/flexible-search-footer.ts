/*
 * Builds a summary line for the departure and, on a round trip, another for the return, from the
 * days and fares in the shared FlexibleSearchService. The lines are computed from signals, so a
 * new day, currency or fare updates them without a call. Where to go next is left to the parent,
 * through an output.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { SharedLinks } from '../../../core/config/shared-links';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import { formatDateTime } from '../../../core/model/time/station-time';
import { BrowserService } from '../../../platform/browser/browser-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { FlexibleSearchService } from './flexible-search-service';

/** The chosen days, their lowest prices, and a button that leads to their flights. */
@Component({
  selector: 'shared-flexible-search-footer',
  imports: [ButtonsPrimary, Hyperlink, NgTemplateOutlet, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block bg-white shadow-bar' },
  templateUrl: './flexible-search-footer.html',
})
export class FlexibleSearchFooter {
  protected readonly search = inject(FlexibleSearchService);
  private readonly browser = inject(BrowserService);

  readonly continueToAvailabilityClicked = output();

  protected readonly address = SharedLinks.ContractOfCarriageLink;
  /**
   * true stands for the departure, so a one-way search gives [true] and a single line.
   */
  protected readonly lines = computed(() => (this.search.isRoundTrip() ? [true, false] : [true]).map((isDepart) => this.lineFor(isDepart)));

  /**
   * Stops the link's own navigation, as the page is opened through BrowserService instead.
   */
  protected openTerms(event: Event) {
    event.preventDefault();
    void this.browser.openPage(this.address);
  }

  private lineFor(isDepart: boolean) {
    const date = this.search.selectedDate(isDepart);
    // Undefined while no day is chosen, as '' sorts before any date, and also when the day has no
    // known fare. The price is then undefined too.
    const fare = this.search.fareOn(date, isDepart);
    const points = fare && `${wholePoints(fare.price)} + ${wholeDollars(fare.dollarAddOns)}`;
    return {
      label: isDepart ? 'Depart:' : 'Return:',
      date: formatDateTime(date, 'MMMM DD'),
      price: fare && (this.search.displaysPoints() ? points : wholeDollars(fare.price)),
    };
  }
}
