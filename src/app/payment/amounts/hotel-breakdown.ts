/*
 * Lays out the selected room's price in a modal: the nights, the taxes and the total, followed by
 * a resort fee if there is one. The figures come from the hotel service and are formatted in the
 * template. The price per night is worked out there too: 300 for 2 nights shows as 150.00, and
 * with 0 nights it divides by 1 instead of 0. If there is no hotel or no room, the heading stands
 * alone.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { HOTEL_TAXES_NOTE } from '../trip-total/hotel-taxes-note';
import { PriceRow } from '../trip-total/price-row';

/** A full-screen breakdown of the price of the chosen hotel room, including what is paid at the hotel. */
@Component({
  selector: 'app-hotel-breakdown',
  imports: [CurrencyPipe, DecimalPipe, ModalLayout, PriceRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content class="mb-4 text-xl">Hotel Cost Summary</h2>
      <div body-content class="px-4 pb-8">
        @if (selectedHotel(); as hotel) {
          @if (hotel.selectedRoom; as room) {
            @let nights = hotel.numberOfNights;
            @let perNight = room.totalExclusivePrice / (nights || 1);
            <div class="card">
              <app-price-row kind="line">
                {{ nights }} {{ nights === 1 ? 'Night' : 'Nights' }} ({{ perNight | number: '1.2-2' }}/night)
                <ng-container ngProjectAs="[amount]">{{ room.totalExclusivePrice | currency }}</ng-container>
              </app-price-row>
              <app-price-row kind="line">
                Taxes and Fees <ng-container ngProjectAs="[amount]">{{ room.totalTaxesAndFees | currency }}</ng-container>
              </app-price-row>
              <app-price-row class="pt-3!" kind="total">
                Total Amount
                <span class="text-2xl leading-7" amount>{{ room.pricing.total | currency }}</span>
              </app-price-row>
              @if (room.propertyFees; as fee) {
                <app-price-row>
                  <span>Resort Fee <span class="block text-xs text-muted">(Due at Property)</span></span>
                  <ng-container ngProjectAs="[amount]">{{ fee | currency }}</ng-container>
                </app-price-row>
              }
            </div>
            <p class="mt-4 text-xs leading-[1.125rem] text-muted italic">{{ note }}</p>
          }
        }
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class HotelBreakdown {
  /**
   * Keeps the service's function rather than its result, so the template asks for the current
   * hotel whenever it is checked. The template handles a missing hotel or room itself, so nothing
   * has to be chosen before this component is created.
   */
  protected readonly selectedHotel = inject(ExpediaService).selectedHotel;
  /**
   * Appears only together with the figures, because it sits inside the same check for a room.
   */
  protected readonly note = HOTEL_TAXES_NOTE;
}
