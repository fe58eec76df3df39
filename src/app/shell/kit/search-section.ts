/*
 * Sets up one made-up round trip and shows it as the booking pages do. The constructor records it
 * in SearchRecord, and a one-way copy goes straight to the read-only view. The dates count from
 * today, so the search doesn't grow old.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import dayjs from 'dayjs';
import { SearchRecord } from '../../booking/results/availability/search-record';
import { ModifySearch } from '../../booking/search/modify/modify-search';
import { ModifySearchContainer } from '../../booking/search/modify/modify-search-container';
import { PromoCodeBanner } from '../../booking/search/promo-code/promo-code-banner';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { SEARCH_SETTINGS } from '../../core/model/flights/availability-request';
import { Sample } from './sample';

/**
 * Uses the local date of the browser. On 20 June, 20 days ahead is 10 July.
 */
const daysAhead = (days: number) => dayjs().add(days, 'day').format(ISO_DATE_FORMAT);

/** The current search, as the booking pages show it. */
@Component({
  selector: 'app-search-section',
  imports: [ModifySearch, ModifySearchContainer, PromoCodeBanner, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="The search in one line; a press changes it">
      <booking-mobile-modify-search-container dataSource="availability" />
    </app-sample>
    <app-sample name="One way, for the payment">
      <shared-modify-search readOnly [search]="oneWay" />
    </app-sample>
    <app-sample name="A promotion">
      <booking-mobile-shared-ui-promo-code-banner [promoCodeBannerData]="promotion" />
    </app-sample>
  `,
})
export class SearchSection {
  /**
   * SEARCH_SETTINGS comes last, so it would win over a field of the same name above it. The infant
   * is counted apart from the two adults.
   */
  protected readonly search: AvailabilityRequest = {
    origin: 'BOS',
    destination: 'SAN',
    beginDate: daysAhead(20),
    endDate: daysAhead(27),
    passengers: { types: [{ type: 'ADT', count: 2 }] },
    infantCount: 1,
    ...SEARCH_SETTINGS,
  };
  /**
   * A null end date makes it one way. The copy needs `search` to be initialized first.
   */
  protected readonly oneWay = { ...this.search, endDate: null };
  protected readonly promotion = {
    bannerText: 'Take 20% off spring flights.',
    promoCode: 'SPRING20',
    details: [{ header: 'When', paragraphText: 'For travel until the end of June.' }],
  };

  constructor() {
    // Runs after the fields have their values and before the child components are created, so the
    // search is already recorded when they start.
    inject(SearchRecord).begin(this.search, false);
  }
}
