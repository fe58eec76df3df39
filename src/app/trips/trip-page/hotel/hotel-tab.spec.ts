/*
 * Renders the hotel tab with made-up bookings and checks the text that a traveller would read. A
 * builder supplies a complete stay, in which a test overrides just the fields it is about, and a
 * helper renders it with a mocked clipboard. The cases cover dates in other time zones, refund
 * promises, missing details, copying, markup in the partner's texts and the two dialogs.
 */
import { ApplicationRef, inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../../testing/shown-text';
import type { HotelBookingDetails, HotelItinerary, HotelRecord } from '../../../core/model/hotels/hotel-record';
import { ClipboardService } from '../../../platform/device/clipboard-service';
import { HotelTab } from './hotel-tab';

type Room = NonNullable<HotelItinerary['rooms']>[number];

/**
 * The spreads are shallow, so a nested value is replaced as a whole. Passing rooms in the
 * itinerary therefore discards the default room together with the overrides in the first argument.
 */
const aStay = (room: Partial<Room> = {}, property: HotelRecord = {}, itinerary: HotelItinerary = {}): HotelBookingDetails => ({
  itinerary: {
    itinerary_id: '8123',
    email: 'maya@tavro.example',
    rooms: [{ checkin: '2027-05-20', checkout: '2027-05-22', name: 'Standard Room', given_name: 'Maya', family_name: 'Kim', ...room }],
    ...itinerary,
  },
  propertyData: {
    propertyName: 'THE RISING TIDE',
    propertyPhone: '305.555.0142',
    propertyAddress: { line1: '1 OCEAN DRIVE', city: 'miami', state: 'FL', zip: '33139' },
    ...property,
  },
});

async function show(hotelData: HotelBookingDetails) {
  const copy = vi.fn<ClipboardService['copy']>();
  TestBed.configureTestingModule({ providers: [{ provide: ClipboardService, useValue: { copy } }] });
  const fixture = TestBed.createComponent(HotelTab, { bindings: [inputBinding('hotelData', () => hotelData)] });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return { element, text: shownText(element), copy };
}

/**
 * The first penalty names no charge, so it must not end the refund period although it starts in
 * January. The second one, with 50%, sets the date that the tests expect.
 */
const refundable = {
  rate: { cancel_penalties: [{ start: '2027-01-01T00:00:00-04:00' }, { start: '2027-05-17T23:00:00-04:00', percent: '50%' }] },
};

it.each(['America/Los_Angeles', 'Asia/Tokyo'])('shows the stay in the hotel’s local time on a device in %s', async (zone) => {
  // The two zones lie on either side of the hotel's. The penalty at 23:00 on May 17 at -04:00 is
  // already noon on May 18 in Tokyo, and a check-in date read as midnight UTC would fall on May 19
  // in Los Angeles.
  vi.stubEnv('TZ', zone);
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-05-01') });
  const { text } = await show(aStay(refundable, { checkin: { begin_time: '3:00 PM' }, checkout: { time: '11:00 AM' } }));
  expect(text).toContain('The Rising Tide - Miami, FL Thu, May 20 - Sat, May 22 1 Ocean Drive, Miami, FL 33139 (305) 555-0142');
  expect(text).toContain('Check-in Thursday May 20, 2027 3:00 PM Check-out Saturday May 22, 2027 11:00 AM');
  expect(text).toContain('Fully refundable before Mon, May 17');
  expect(text).toContain('Cancellation Policy Fully refundable before Mon, May 17');
});

it('doesn’t promise a refund once a penalty applies', async () => {
  // This penalty began a minute ago. The one in 2090 must not be offered as a refund deadline,
  // because a charge already applies.
  const begun = { start: new Date(Date.now() - 60_000).toISOString(), nights: 1 };
  const { text } = await show(aStay({ rate: { cancel_penalties: [begun, { start: '2090-05-17T23:00:00-04:00', percent: '100%' }] } }));
  expect(text).not.toMatch(/refundable/);
});

it('leaves out details that the hotel hasn’t provided', async () => {
  // A total of 0 guests counts as unknown, hence TBD instead of a zero.
  const { element, text } = await show(aStay({ occupancy: { max_allowed: { total: 0 } } }));
  expect(text).toContain('Sleeps TBD');
  expect(text).not.toMatch(/refundable|Cancellation Policy|Hotel Confirmation ID/);
  expect(element.querySelector('app-hotel-picture')).toBeNull();
  // TestBed can't be configured again once it has created a component, so the second call of show
  // needs a reset first.
  TestBed.resetTestingModule();
  expect((await show(aStay({}, {}, { rooms: [] }))).text).toContain('Itinerary ID 8123');
});

it('copies either confirmation number', async () => {
  const { element, copy } = await show(aStay({}, {}, { property_confirmation_number: 'EXP1' }));
  element.querySelectorAll<HTMLElement>('[aria-label^="Copy reservation"]').forEach((button) => button.click());
  expect(copy.mock.calls.map(([number, words]) => `${number}: ${words}`)).toEqual([
    '8123: Reservation itinerary id copied',
    'EXP1: Reservation property confirmation number copied',
  ]);
});

it('doesn’t run scripts in a hotel’s texts', async () => {
  const attack = '<b>Resort fee</b><img src="x" onerror="alert(1)"><script>alert(2)</script>';
  // Text within the bold tag must still appear, while the event handler and the script element
  // must be gone from the markup.
  const { element, text } = await show(
    aStay({}, { fees: { mandatory: attack, optional: 'Crib: USD 10' }, checkin: { instructions: attack } }),
  );
  expect(text).toContain('Fees Resort fee Crib: USD 10');
  expect(element.innerHTML).not.toMatch(/onerror|<script/);
});

it('refers changes to the partner, with the number that is needed there, and lists the hotel’s rules', async () => {
  const { element } = await show(
    aStay({}, { amenities: [{ name: 'Pool' }], attributes: { general: ['Smoke-free property'], pets: ['No pets'] } }),
  );
  const open = async (name: string) => {
    [...element.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)!.click();
    await TestBed.inject(ApplicationRef).whenStable();
    // The first dialog is still open when the second one opens, so the last container is the one
    // just added.
    return shownText([...document.querySelectorAll<HTMLElement>('cdk-dialog-container')].at(-1)!);
  };
  expect(await open('Make adjustments to booking')).toMatch(/^Hotel Booking Adjustment Info .* number ready: 8123$/);
  expect(await open('Additional Policies and Details')).toBe(
    'Additional Policies and Details Amenities Pool Attributes General Smoke-free property Pets No pets',
  );
});
