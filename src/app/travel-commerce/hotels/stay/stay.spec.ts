/*
 * Tests the stay components through the text and elements they render, not through their
 * internals. Plain components are created with bound inputs, while the two dialogs are opened
 * through the real DialogService and searched in their overlay. Hotels and rates come from shared
 * builders, whose default stay is the two nights from May 20 to May 22. The expected texts rely on
 * those dates.
 */
import { ApplicationRef, inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../../testing/airline';
import { aHotel, aRate } from '../../../../testing/hotels';
import { shownText } from '../../../../testing/shown-text';
import { TestFlags } from '../../../../testing/test-flags';
import { typeKeys } from '../../../../testing/type-keys';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { PlatformService } from '../../../platform/device/platform-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ExpediaService } from '../expedia-service';
import type { HotelProperty } from '../hotel-property';
import { HotelCard } from './hotel-card';
import type { HotelGuestDetailsData } from './hotel-guest-details-modal';
import { HotelGuestDetailsModalComponent } from './hotel-guest-details-modal';
import { HotelReservationDetails } from './hotel-reservation-details';
import type { HotelPriceCheckModalData } from './price-check-modal';
import { PriceCheckModal } from './price-check-modal';
import { RoomBreakdownTooltip } from './room-breakdown-tooltip';

/**
 * Renders the whole details component, so a test covers the rules, policy, amenities and
 * attractions together.
 */
async function details(hotel: HotelProperty) {
  const fixture = TestBed.createComponent(HotelReservationDetails, { bindings: [inputBinding('hotel', () => hotel)] });
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

it('shows the hotel partner’s markup, but runs none of its scripts', async () => {
  // The sanitiser warns about what it removed.
  vi.spyOn(console, 'warn').mockReturnValue();
  // Made global because inline handlers and script elements look names up on the global object.
  // Any script that survived would therefore call this mock.
  const run = vi.fn();
  vi.stubGlobal('run', run);
  // One harmless part that must survive, then three ways of running a script: an error handler, a
  // script element and a javascript link.
  const attack = '<p>Resort fee: <b>USD 25</b></p><img src="x" onerror="run()"><script>run()</script><a href="javascript:run()">more</a>';
  const element = await details(
    aHotel({
      checkin: { instructions: attack, special_instructions: attack },
      policies: { know_before_you_go: attack },
      fees: { mandatory: attack, optional: attack },
      descriptions: { attractions: attack },
    }),
  );
  // One bold element for each field shown as markup: the instructions, know before you go, and
  // both kinds of fees. The special instructions are printed as text and the attractions lose
  // their tags, so neither adds one.
  expect(element.querySelectorAll('b')).toHaveLength(4);
  expect(element.querySelectorAll('script, [onerror], a[href^="javascript:"]')).toHaveLength(0);
  // Fires the error event by hand, so the check does not depend on the image really failing to
  // load.
  element.querySelectorAll('img').forEach((image) => image.dispatchEvent(new Event('error')));
  expect(run).not.toHaveBeenCalled();
});

// The two zones lie far apart on purpose. The penalty starts at 18:00 at an offset of -07:00,
// which is 21:00 on May 17 in New York but 10:00 on May 18 in Tokyo. Converting to the device's
// zone would change the time in both and the date in one.
it.each(['America/New_York', 'Asia/Tokyo'])('shows a stay in the hotel’s time on a device in %s', async (zone) => {
  vi.stubEnv('TZ', zone);
  // Only Date is faked, so real timers still run while the fixture settles. The chosen day lies
  // before the penalty starts on May 17, which keeps the free cancellation period open.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-05-01') });
  const rate = aRate(
    { inclusive: '300', exclusive: '260' },
    { refundable: true, cancel_penalties: [{ start: '2027-05-17T18:00:00-07:00', end: '2027-05-20T23:59:00-07:00', percent: '100%' }] },
  );
  const hotel = aHotel({ checkin: { begin_time: '3:00 PM', end_time: 'midnight' }, checkout: { time: '11:00 AM' } }, { rates: [rate] });
  const text = shownText(await details(hotel));
  expect(text).toContain('Check-in Thu, May 20: 3 PM-midnight Check-out Sat, May 22: 11 AM');
  expect(text).toContain('Free cancellations until May 17, 2027 at 06:00 PM (property local time).');
  expect(hotel.selectedRoom!.refundTag.text).toBe('Refundable until 05/17/2027');
});

it('lists amenities by group and attractions by line, and leaves out missing details', async () => {
  // The trailing break leaves an empty last line that must not become an entry, and the upper-case
  // tag with a space must split like the plain one. The exact comparison below also proves that no
  // heading appears for a missing detail.
  const data = { amenities: [{ name: 'Bar', categories: ['bar'] }], descriptions: { attractions: 'Museum - 1 mi<br/>Zoo<BR />' } };
  expect(shownText(await details(aHotel(data)))).toBe(
    'Check-in Thu, May 20 Check-out Sat, May 22 Amenities Food and drink Bar Things to do Bar Attractions Museum - 1 mi Zoo',
  );
});

it.each([
  [undefined, ''],
  ['0', ' Property Fee (Due at Property) $0.00'],
  ['50', ' Property Fee (Due at Property) $50.00'],
])('explains a price with a fee of %s', async (fee, line) => {
  // The fee is a string, so "0" is truthy and still gets its line, while undefined gets none.
  // Taxes are the difference of the two prices: 1300.50 less 1200 is 100.50.
  const hotel = aHotel({}, { rates: [aRate({ inclusive: '1300.5', exclusive: '1200', property_fees: fee })] });
  const fixture = TestBed.createComponent(RoomBreakdownTooltip, {
    bindings: [inputBinding('selectedHotel', () => hotel), inputBinding('selectedRoom', () => hotel.selectedRoom)],
  });
  await fixture.whenStable();
  // Focus opens the tooltip. Its bubble is then looked up in the whole document because it is not
  // rendered inside the component's element.
  (fixture.nativeElement as HTMLElement).querySelector('button')!.dispatchEvent(new Event('focus'));
  const bubble = document.querySelector<HTMLElement>('[role=tooltip]')!;
  // The fee line is placed directly before the closing note, so the case without a fee fails if
  // any such line appears.
  expect(shownText(bubble)).toContain(`2 Nights (600.00/night) $1,200.00 Taxes $100.50 Total $1,300.50${line} The taxes are`);
});

it('offers hotels until a room is chosen, and again after it is removed', async () => {
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags({ [FeatureFlag.HotelsMain]: true }).provider,
      { provide: NotificationService, useValue: {} },
      { provide: PlatformService, useValue: {} },
    ],
  });
  // The card is created before a hotel is selected, so it has to react to the service's later
  // changes and not just read them once.
  const fixture = TestBed.createComponent(HotelCard);
  const text = async () => {
    await fixture.whenStable();
    return shownText(fixture.nativeElement as HTMLElement);
  };
  expect(await text()).toContain('Get a Great Deal on a Hotel');
  // Over two nights 378.02 comes to 189.01, and the card is expected to show $190, so the nightly
  // price is rounded up and not to the nearest dollar.
  const rate = aRate({ inclusive: '1234.5', exclusive: '378.02', property_fees: '50' });
  const hotel = aHotel({ propertyName: 'The Juniper', checkin: { begin_time: '3:00 PM' }, roomsAvailable: [{ rates: [rate] }] });
  TestBed.inject(ExpediaService).selectHotelAndRoom(hotel, hotel.rooms[0]!);
  expect(await text()).toMatch(
    /The Juniper .* Check-in: May 20 at 3 PM Check-out: May 22 \$190 nightly \$1,235 total .*includes taxes & fees \+ \$50\.00 due at property/,
  );
  (fixture.nativeElement as HTMLElement).querySelector<HTMLButtonElement>('[aria-label^=Remove]')!.click();
  expect(await text()).toContain('Get a Great Deal on a Hotel');
});

/**
 * Opens a dialog the way the app does. There is no fixture to wait for, so it waits for the whole
 * application to settle and then searches the overlay. The button helper matches the complete
 * trimmed text, so "Continue" does not find "Continue with new price".
 */
async function open<T>(content: Parameters<DialogService['open']>[0], data: T) {
  const { overlayRef } = TestBed.inject(DialogService).open(content, { data });
  await TestBed.inject(ApplicationRef).whenStable();
  const element = overlayRef.overlayElement;
  const button = (text: string) => [...element.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === text)!;
  return { element, button };
}

const remove = 'Remove hotel and checkout';
// Each row holds the data that differs from the defaults, the title, the buttons in display order
// and a piece of the text. The text defaults to the sold-out sentence. The last row pins that an
// unchanged price uses the wording of a lower one.
it.each<[Partial<HotelPriceCheckModalData>, string, string[], string?]>([
  [{ sold_out: true, checkout: true }, 'This Room is No Longer Available', ['Choose a different hotel', `${remove} now`]],
  [
    { old_price: 210, new_price: 1245.5 },
    'Your Room Price Has Changed',
    ['Continue with new price', 'Choose a different hotel', remove],
    'Previous Price: $210.00 New Price: $1,245.50',
  ],
  [{ old_price: 245.5, new_price: 210 }, 'Great News—This Room Now Costs Less', ['Continue'], 'Previous Price: $245.50 New Price: $210.00'],
  [{ old_price: 210, new_price: 210 }, 'Your Room Price Has Changed', ['Continue'], 'now has a lower price.'],
])('shows the result of a price check: %j', async (found, title, buttons, text = 'has just sold out.') => {
  const actions = { confirmPriceChange: vi.fn(), cancelPriceChange: vi.fn(), cancelAndContinue: vi.fn() };
  // The row's data follows the defaults so that it can override sold_out, and the mocks come last.
  const { element } = await open(PriceCheckModal, { sold_out: false, hotel_name: 'The Juniper', ...found, ...actions });
  expect(shownText(element)).toContain(title);
  expect(shownText(element)).toContain(text);
  expect([...element.querySelectorAll('button')].map(({ textContent }) => textContent.trim())).toEqual(buttons);
});

it('accepts another name for the room, and validates each field', async () => {
  // The template only calls isCompactLayout, so a plain function is enough here.
  TestBed.configureTestingModule({ providers: [{ provide: PlatformService, useValue: { isCompactLayout: () => true } }] });
  const onSave = vi.fn<HotelGuestDetailsData['onSave']>();
  const booker = { customerNumber: '77', given_name: 'Ada', family_name: 'Kline', email: 'ada@example.com', phone: '2015550123' };
  const { element, button } = await open(HotelGuestDetailsModalComponent, { booker, onSave });
  const field = (name: string) => element.querySelector<HTMLInputElement>(`[formControlName=${name}]`)!;
  // Sets the whole value at once, as a paste would. The input event passes it to the form control,
  // and the blur event marks the control as touched.
  const type = (name: string, value: string) => {
    field(name).value = value;
    field(name).dispatchEvent(new Event('input'));
    field(name).dispatchEvent(new Event('blur'));
  };
  expect(field('phone').value).toBe('(201) 555-0123');
  type('lastName', 'Kline2');
  await vi.waitFor(() => expect(element.textContent).toContain('*Names cannot contain numbers'));
  expect(button('Save Changes').disabled).toBe(true);
  type('lastName', ' ');
  await vi.waitFor(() => expect(element.textContent).toContain('*This field is required'));
  expect(button('Save Changes').disabled).toBe(true);
  type('lastName', "O'Hara-Kline ");
  // Only six digits follow the plus sign, one fewer than the rule's minimum for a number that does
  // not start with 1.
  type('phone', '+44 7911');
  await vi.waitFor(() => expect(element.textContent).toContain('*Please enter a valid phone number'));
  // Eleven digits without a plus sign. The mask adds the plus and the spacing, so the rule then
  // checks the number as an international one.
  type('phone', '12015550123');
  expect(field('phone').value).toBe('+1 201 555 0123');
  await vi.waitFor(() => expect(button('Save Changes').disabled).toBe(false));
  button('Save Changes').click();
  // Spreading the booker proves that the untouched fields, including the customer number, come
  // back unchanged.
  expect(onSave).toHaveBeenCalledExactlyOnceWith({ ...booker, family_name: "O'Hara-Kline", phone: '+1 201 555 0123' });
});

// Typing key by key runs the mask on every partial number, which setting the value in one step
// does not. The rows cover a typed plus sign, a country code without one, brackets, and dots as
// separators.
it.each([
  ['+44 7911 123456', '+447911123456'],
  ['447911123456', '+447911123456'],
  ['+1 (201) 555-0123', '+1 201 555 0123'],
  ['201.555.0123', '(201) 555-0123'],
])('gives the hotel the whole phone number %s, typed key by key', async (keys, phone) => {
  TestBed.configureTestingModule({ providers: [{ provide: PlatformService, useValue: { isCompactLayout: () => true } }] });
  const onSave = vi.fn<HotelGuestDetailsData['onSave']>();
  const booker = { customerNumber: '77', given_name: 'Ada', family_name: 'Kline', email: 'ada@example.com', phone: '' };
  const { element, button } = await open(HotelGuestDetailsModalComponent, { booker, onSave });
  const field = element.querySelector<HTMLInputElement>('[formControlName=phone]')!;
  typeKeys(field, keys);
  // Nothing waits for rendering between the last key and this click, so the saved phone has to
  // come from the form's current value.
  button('Save Changes').click();
  expect(onSave).toHaveBeenCalledExactlyOnceWith({ ...booker, phone });
});
