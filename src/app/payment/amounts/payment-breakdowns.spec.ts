import type { Type } from '@angular/core';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { aPayment } from '../../../testing/payments';
import { shownText } from '../../../testing/shown-text';
import { MonetaryCardholderService } from '../../loyalty/monetary-cardholder-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { HotelBreakdown } from './hotel-breakdown';
import { TavroPointEarnBreakdown } from './tavro-point-earn-breakdown';
import { TaxesAndFeesBreakdown } from './taxes-and-fees-breakdown';

async function open(modal: Type<unknown>, providers: unknown[]) {
  TestBed.configureTestingModule({ providers });
  const fixture = TestBed.createComponent(modal);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    text: () => shownText(element),
    async press(button: string) {
      [...element.querySelectorAll('button')].find(({ textContent }) => textContent.includes(button))!.click();
      await fixture.whenStable();
    },
  };
}

it('lists every tax and fee by the name that travellers know, with those for infants and cars in separate groups', async () => {
  const payment = aPayment({
    regPaxTaxesAndFeesCharges: [
      { code: 'ZP', amount: 9.6 },
      { code: 'XYZ', type: 'TravelFee', amount: -5 },
    ],
    infantTaxesAndFeesCharges: [{ code: 'AY', amount: 5.6 }],
    carTaxesAndFeesCharges: [{ code: 'AIRPORT fee', amount: 12 }],
    taxesAndFeesTotal: 1022.2,
  });
  const { text } = await open(TaxesAndFeesBreakdown, [payment.provider]);
  expect(text()).toBe(
    'Taxes and Carrier Fees Segment Tax $9.60 TravelFee -$5.00 ' +
      'Lap Infant Taxes and Fees September 11 Security Fee $5.60 Vehicle Rental Fees Airport Fee $12.00 Total Amount $1,022.20',
  );
});

it.each([
  [-14.25, 'Due at the Rental Desk -$14.25'],
  [14.25, 'No Longer Due at the Rental Desk $14.25'],
])('says what the traveller pays at the rental desk, or no longer has to after replacing the car (%s)', async (amount, expected) => {
  const payment = aPayment({ carTaxesAndFeesCharges: [{ code: 'Due at the Rental Desk', amount }] });
  const { text } = await open(TaxesAndFeesBreakdown, [payment.provider]);
  expect(text()).toContain(`Vehicle Rental Fees ${expected}`);
});

it.each([
  [3, 25, '3 Nights (129.33/night) $388.00 Taxes and Fees $62.00 Total Amount $450.00 Resort Fee (Due at Property) $25.00'],
  [1, undefined, '1 Night (388.00/night) $388.00 Taxes and Fees $62.00 Total Amount $450.00'],
])('shows the price of %s nights', async (numberOfNights, propertyFees, expected) => {
  const selectedRoom = { totalExclusivePrice: 388, totalTaxesAndFees: 62, propertyFees, pricing: { total: 450 } };
  const selectedHotel = signal({ numberOfNights, selectedRoom } as HotelProperty);
  const { text } = await open(HotelBreakdown, [{ provide: ExpediaService, useValue: { selectedHotel } }]);
  expect(text()).toContain(expected);
});

it('estimates the points again after a failure', async () => {
  const estimate = vi
    .fn<MonetaryCardholderService['getAccrualBreakdownEstimate']>()
    .mockReturnValueOnce(throwError(() => new Error('late')))
    .mockReturnValueOnce(of([{ categoryName: 'Qira - 2x:', points: 1240 }]));
  const booking = aBooking();
  const { text, press } = await open(TavroPointEarnBreakdown, [
    aPayment({ booking, appliedPointsMonetized: 50 }).provider,
    {
      provide: MonetaryCardholderService,
      useValue: { getAccrualBreakdownEstimate: estimate, getFormattedRewardCategoriesFromBooking: () => [] },
    },
  ]);
  expect(text()).toContain("We couldn't work out your points.");
  await press('Try Again');
  expect(text()).toBe('Tavro Point Breakdown Qira - 2x: 1,240');
  expect(estimate).toHaveBeenLastCalledWith(booking, 50);
});
