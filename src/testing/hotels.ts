import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import type { HotelRate, HotelRecord, HotelRoomRecord } from '../app/core/model/hotels/hotel-record';
import type { PaymentInfo } from '../app/core/model/payment/payment-info';
import { PaymentType } from '../app/core/model/payment/payment-type';
import { ExpediaApiService } from '../app/travel-commerce/hotels/expedia-api-service';
import { HotelProperty } from '../app/travel-commerce/hotels/hotel-property';
import { HotelSearchService } from '../app/travel-commerce/hotels/hotel-search-service';

/** A card as the payment form returns it. */
export const aCard = (accountNumber = '4111111111111111'): PaymentInfo => ({
  accountName: '{"first":"Ada","last":"Kline"}',
  accountNumber,
  address: { countryCode: 'US', line1: '1 Main Street', line2: null, city: 'Denver', state: 'CO', zip: '80202' },
  cvv: '987',
  expirationDate: '2031-04-30',
  name: { first: 'Ada', middle: '', last: 'Kline' },
  paymentMethodCode: 'VI',
  selectedPaymentMethod: PaymentType.CreditCard,
});

type Totals = Partial<Record<'inclusive' | 'exclusive' | 'inclusive_strikethrough' | 'property_fees', string>>;

/** A rate for two nights, in dollars. */
export const aRate = (totals: Totals, more: Partial<HotelRate> = {}): HotelRate => ({
  occupancy_pricing: {
    '2': {
      nightly: [{}, {}],
      totals: Object.fromEntries(Object.entries(totals).map(([name, value]) => [name, { request_currency: { value } }])),
    },
  },
  ...more,
});

/** A hotel for two nights in May, with or without a chosen room. */
export const aHotel = (data: HotelRecord = {}, room?: HotelRoomRecord) =>
  new HotelProperty(data, '2027-05-20', '2027-05-22', { adultCount: 2, childrenAges: [] }, room);

/** Searches the sandbox's hotels for the dates of the store's booking. Returns a function that finds one by name. */
export async function findHotels() {
  const params = await firstValueFrom(TestBed.inject(HotelSearchService).getDefaultSearchParamsFromBooking());
  const { availability } = await firstValueFrom(TestBed.inject(ExpediaApiService).fetchHotelAvailability(params));
  const { checkIn, checkOut } = params.dates;
  const hotels = (availability ?? []).map((record) => new HotelProperty(record, checkIn, checkOut, params.occupancy));
  return (name: string) => hotels.find(({ propertyName }) => propertyName === name)!;
}
