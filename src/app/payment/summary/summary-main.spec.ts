import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of } from 'rxjs';
import { aBooking, aboard, aJourney, aSegment } from '../../../testing/bookings';
import { aPayment } from '../../../testing/payments';
import { shownText } from '../../../testing/shown-text';
import { SpecialAssistanceService } from '../../booking/assistance/special-assistance-service';
import { BarclaysPerksService } from '../../booking/extras/card-perks/barclays-perks-service';
import { PressedPlaces } from '../../core/booking/pressed-places';
import { SpoilageDataService } from '../../core/booking/spoilage/spoilage-data-service';
import { noAncillaryDifferences } from '../../core/model/booking/ancillary-differences';
import { BundleCode, Flows } from '../../core/model/booking/booking-codes';
import { StoreService } from '../../core/state/store-service';
import { BenefitSsrCategory } from '../../loyalty/benefit-ssrs';
import { BenefitsService } from '../../loyalty/benefits-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { CORRECTION } from '../../ui/header/page-history';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';
import type { JourneyDisplayInfo } from '../changes/journey-display-info';
import { SummaryMain } from './summary-main';

const hotel = {
  propertyName: 'Harbor Inn',
  numberOfNights: 1,
  checkInDate: '2027-03-05',
  checkOutDate: '2027-03-06',
  data: { checkin: { begin_time: '3:00 PM' }, checkout: { time: '11:00 AM' } },
  occupancy: { adultCount: 2, childrenAges: [4, 9] },
  selectedRoom: { totalInclusivePrice: 150, data: { room_name: 'Two Queens' }, refundTag: { text: 'Non-refundable' } },
} as unknown as HotelProperty;

/** A list that the traveller closes to change what it shows. */
const closedToEdit = { present: () => Promise.resolve(), onWillDismiss: () => Promise.resolve({ data: 'back' }) };

async function open(
  flow: Flows,
  {
    isNewBooking = true,
    /** A booked trip is paid for as a whole. */
    isUnpaid = false,
    category = BenefitSsrCategory.Loyalty,
    journeyDisplayInfo = [] as JourneyDisplayInfo[],
    owedBefore = 0,
    bagChangesTotal = 0,
    isPaymentPage = false,
    journeys = [aJourney()],
  } = {},
) {
  const chosen = signal<HotelProperty | null>(hotel);
  const answer = vi.fn<() => unknown>();
  const openList = vi.fn(() => Promise.resolve(closedToEdit));
  const one = { ...noAncillaryDifferences(), totalCount: 1 };
  const none = noAncillaryDifferences();
  const details = { seatChangesDetails: one, bagChangesDetails: none, extrasChangesDetails: none };
  const totals = { seatChangesTotal: -5, bagChangesTotal, extrasChangesTotal: 0 };
  const booking = aBooking({ guests: [{ name: { first: 'Maya', last: 'Kim' } }], journeys });
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      aPayment({
        booking,
        isNewBooking,
        originalBooking: isNewBooking || isUnpaid ? null : booking,
        totalAmount: 35,
        totalDue: 35,
        journeyDisplayInfo,
        infantCount: 0,
        owedBefore,
        ...details,
        ...totals,
      }).provider,
      {
        provide: ExpediaService,
        useValue: {
          getSelectedHotelIfEnabled: chosen,
          clearSelectedHotel: () => chosen.set(null),
          bookerDetails: { given_name: 'Maya', family_name: 'Kim' },
        },
      },
      { provide: SpecialAssistanceService, useValue: { specialAssistanceTitlesByPassenger$: of({}) } },
      { provide: BenefitsService, useValue: { overallSsrCategory$: of(category) } },
      {
        provide: BarclaysPerksService,
        useValue: {
          getBarclaysBookingStatus: () => of(TestBed.inject(StoreService).isCardGrantedSubject.value),
          bookingHasBarclaysPerks: () => of(true),
        },
      },
      { provide: ModalService, useValue: { createModalWithAnalyticsEvent: openList } },
      { provide: SpoilageDataService, useValue: {} },
      { provide: DialogService, useValue: { open: () => ({ closed: of(answer()) }) } },
    ],
  });
  const fixture = TestBed.createComponent(SummaryMain, {
    bindings: [
      inputBinding('flow', () => flow),
      inputBinding('showDifference', () => !isNewBooking),
      inputBinding('showAllUi', () => isUnpaid || flow === Flows.AdjustJourney),
      inputBinding('showSummaryPageSummary', () => !isPaymentPage),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    answer,
    openList,
    /** The bank grants the member the airline's card. */
    async grantCard() {
      TestBed.inject(StoreService).isCardGrantedSubject.next(true);
      await fixture.whenStable();
    },
    text: () => shownText(element),
    buttons: () => [...element.querySelectorAll('button')].map((button) => button.ariaLabel ?? shownText(button)),
    async press(name: string) {
      const buttons = [...element.querySelectorAll('button')];
      buttons
        .find((button) => (button.ariaLabel ?? button.textContent.trim()) === name || button.getAttribute('aria-label') === name)!
        .click();
      await fixture.whenStable();
    },
  };
}

it('removes the hotel only after the traveller has confirmed it', async () => {
  const { text, buttons, press, answer } = await open(Flows.NewBooking);
  expect(text()).toContain('Harbor Inn, 1 night $ 150 .00 Two Queens Check In: Mar 5, 2027 @ 3:00 PM Check Out: Mar 6, 2027 @ 11:00 AM');
  expect(text()).toContain('Guests: 2 Adults, Child Age 4, Child Age 9 Non-refundable');
  // No price is among them, because there is no breakdown to show.
  expect(buttons()).toEqual(['Guests', 'Edit guests', 'Hotel', 'Maya Kim', 'Modify', 'Remove']);
  answer.mockReturnValueOnce(undefined);
  await press('Remove');
  expect(text()).toContain('Harbor Inn');
  answer.mockReturnValueOnce(true);
  await press('Remove');
  expect(text()).not.toContain('Harbor Inn');
});

it('shows only the edits of a change, and no hotel that was chosen for another trip', async () => {
  const { text } = await open(Flows.ModifyBooking, { isNewBooking: false });
  expect(text()).toMatch(/1 Seat Seat Selections View 1 Edited Seat - \$ 5 \.00 Seats Total$/);
  expect(text()).not.toMatch(/Harbor Inn|Bag Selections|Guest 1/);
});

describe('a better bundle that includes a bag for which the guest has already paid', () => {
  const fareAndBundleCost = { fareCost: 0, farePoints: 0, bundleCost: 48, bundlePoints: 0 };
  const prices = { totalPrice: 48, cashPrice: 48, pointsPrice: 0, baseFare: 0, fareAndBundleCost };
  const journeyDisplayInfo = [{ journey: aJourney(), journeyIndex: 0, ...prices, fareType: 'BZU', repriced: false }];
  const upgrade = { isNewBooking: false, journeyDisplayInfo, bagChangesTotal: -40 };

  it('gives the price of the bag back on a line of its own', async () => {
    const { text } = await open(Flows.ModifyBooking, upgrade);
    expect(text()).toMatch(
      /\+ ?\$ ?48 .* Bags What You Paid Comes Back View Bags - ?\$ ?40 \.00 Bags Total 1 Seat .* - ?\$ ?5 \.00 Seats Total$/,
    );
  });

  it.each([Flows.ModifyBooking, Flows.AdjustJourney])('shows no price beside the subtotal that contains it (%s)', async (flow) => {
    const { text } = await open(flow, { ...upgrade, isPaymentPage: true });
    expect(text()).toMatch(/Seat/);
    expect(text()).not.toContain('$');
  });
});

it.each([
  ['names the better bundle that a change costs', 48, 'Qirer Bundle'],
  ['names no bundle that a change includes free of charge', 0, ''],
])('%s', async (_, bundleCost, name) => {
  const fareAndBundleCost = { fareCost: 12, farePoints: 0, bundleCost, bundlePoints: 0 };
  const prices = { totalPrice: 60, cashPrice: 60, pointsPrice: 0, baseFare: 0, fareAndBundleCost };
  const info = {
    journey: aJourney(),
    journeyIndex: 0,
    ...prices,
    fareType: 'BZU',
    betterBundle: BundleCode.QIRER,
    repriced: false,
  } as const;
  const { text } = await open(Flows.AdjustJourney, { isNewBooking: false, journeyDisplayInfo: [info] });
  expect(/\w+ Bundle/.exec(text())?.[0] ?? '').toBe(name);
});

it('lists the seats of an unpaid trip once, and not as edits, too', async () => {
  const { text } = await open(Flows.ModifyBooking, { isNewBooking: false, isUnpaid: true });
  expect(text().match(/\$ 5 \.00/g)).toHaveLength(1);
});

it('says that a trip which isn’t paid yet is paid together with its change', async () => {
  const { text } = await open(Flows.ModifyBooking, { isNewBooking: false, owedBefore: 304 });
  expect(text()).toMatch(/Seats Total Not Paid Yet You still owe this for your trip, and pay it together with your changes\. \$ 304 \.00$/);
});

it.each([
  ['what an award flight costs', true, /4,000 pts \$ 6 \.00/],
  ['only how many points a changed award flight saves', false, /- ?1,100 pts \+ ?\$ 6 \.00/],
])('shows %s', async (_, isNewBooking, price) => {
  const fareAndBundleCost = { fareCost: 6, farePoints: -1100, bundleCost: 0, bundlePoints: 0 };
  const prices = { totalPrice: 6, cashPrice: 6, pointsPrice: 4000, baseFare: 6, fareAndBundleCost };
  const journeyDisplayInfo = [{ journey: aJourney(), journeyIndex: 0, ...prices, fareType: 'EZU', repriced: false }];
  const { text } = await open(isNewBooking ? Flows.NewBooking : Flows.AdjustJourney, { isNewBooking, journeyDisplayInfo });
  expect(text()).toMatch(price);
});

it.each([
  [BenefitSsrCategory.Loyalty, /Your Tavry 0 Benefits/, /Visa Perks/],
  [BenefitSsrCategory.CardHolder, /Visa Perks/, /Your Tavry/],
])('shows only one card with benefits once the traveller holds the airline’s card: %s', async (category, shown, hidden) => {
  const { grantCard, text } = await open(Flows.NewBooking, { category });
  expect(text()).not.toMatch(/Visa Perks/);
  await grantCard();
  expect(text()).toMatch(shown);
  expect(text()).not.toMatch(hidden);
});

it.each([
  [Flows.ModifyBooking, '/tabs/my-trips/trip/modify/seats', { flow: 'modifyBooking', journeyKey: 'back' }],
  [Flows.CheckIn, '/tabs/check-in/seats', { flow: 'checkIn', needsBags: null, journeyKey: 'back' }],
])('leads back to the page on which a choice can be changed, also from a list (%s)', async (flow, path, queryParams) => {
  const { press } = await open(flow, { isNewBooking: false });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  await press('View 1 Edited Seat');
  // Keeps the query, which names the trip that the next page has to show.
  expect(navigate).toHaveBeenCalledExactlyOnceWith([path], { queryParams, queryParamsHandling: 'merge', state: CORRECTION });
});

it('leads to the only seat of a new booking, which is on the return flight', async () => {
  const seats = [{ unitKey: '', unitDesignator: '14C' }];
  const back = aJourney({ journeyKey: 'back', segments: [aSegment({ passengerSegment: aboard({ seats }) })] });
  const { openList, press } = await open(Flows.NewBooking, { isUnpaid: true, journeys: [aJourney({ journeyKey: 'out' }), back] });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  await press('Edit Seats');
  expect(navigate.mock.lastCall?.[1]?.queryParams).toMatchObject({ journeyKey: 'back' });
  await press('See all reserved seats');
  expect(openList).toHaveBeenCalledWith(expect.objectContaining({ componentProps: { editableKeys: ['back', 'out'] } }));
});

it('leads to the flight on which the traveller has chosen the last seat', async () => {
  const passengerSegment = aboard({ seats: [{ unitKey: '', unitDesignator: '14C' }] });
  const journeys = ['out', 'back'].map((key) => aJourney({ journeyKey: key, segments: [aSegment({ segmentKey: key, passengerSegment })] }));
  const { press } = await open(Flows.NewBooking, { isUnpaid: true, journeys });
  TestBed.inject(PressedPlaces).add('seats', aBooking({ journeys }), { segmentKey: 'back', passengerKey: 'guest 0' });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  await press('Edit Seats');
  expect(navigate.mock.lastCall?.[1]?.queryParams).toMatchObject({ journeyKey: 'back' });
});
