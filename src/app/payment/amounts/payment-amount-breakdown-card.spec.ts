/*
 * Tests the breakdown of costs together with the fields for points and credits, because an amount
 * typed into a field changes the lines of the breakdown. The open function prepares a payment of
 * $300 and the services around it, renders both components in a small host, and returns helpers to
 * type into a field and read the text. The payment is the state that both components share, so the
 * tests check either it or what is shown.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aBooking } from '../../../testing/bookings';
import { aPayment, anAccount, aPromotion } from '../../../testing/payments';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';
import { InternationalConsentService } from '../consent/international-consent-service';
import { PaymentAmountBreakdownCard } from './payment-amount-breakdown-card';
import { PointsAndCredits } from './points-and-credits';

/**
 * Holds just the two amounts that the tests expect to see. The cast below hides that the rest of
 * the hotel is missing, so any other field reads as undefined.
 */
const room = { totalInclusivePrice: 150, propertyFees: 25 };
const hotel = { selectedRoom: room } as HotelProperty;

const typed = vi.fn<(text: string) => void>();

/** The costs, and below them the fields that lower what is left to pay. */
@Component({
  selector: 'app-test-costs',
  imports: [PaymentAmountBreakdownCard, PointsAndCredits],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-payment-amount-breakdown-card showsTotal [hotel]="hotel" />
    <app-points-and-credits [withHotel]="withHotel" [(upliftPayment)]="upliftPayment" (applyPointsInput)="typed($event)" />
  `,
})
class TestCosts {
  /**
   * The card gets this hotel in every test. Whether one counts as selected is up to the service,
   * which answers with hasHotel.
   */
  readonly hotel = hotel;
  /**
   * Read while the host is created, so the providers must be configured before that.
   */
  readonly withHotel = TestBed.inject(ExpediaService).hasSelectedHotel();
  /**
   * Starts as true, so that a reset to false can be noticed.
   */
  readonly upliftPayment = signal(true);
  readonly typed = typed;
}

async function open(
  amounts: Parameters<typeof aPayment>[0] = {},
  {
    promotion = {},
    account = {},
    flags = {},
    hasHotel = false,
  }: Partial<Record<'promotion' | 'account' | 'flags', object>> & { hasHotel?: boolean } = {},
) {
  // The defaults add up: 250 for the fare and 50 for taxes make 300. The given amounts come last
  // and win over them. The limits of 20,000 points and $45.60 are what the tests of corrected
  // input run into.
  const payment = aPayment({
    totalAmount: 300,
    totalDue: 300,
    baseFareAmount: 250,
    taxesAndFeesTotal: 50,
    maxPoints: 20_000,
    maxCredits: 45.6,
    ...amounts,
  });
  // Both start as null, so a value found here later must have been written during the test.
  const consent = { paymentMethod: signal(null), tavroPointsCountry: signal(null) };
  TestBed.configureTestingModule({
    providers: [
      payment.provider,
      aPromotion(promotion),
      anAccount({ credits: 100, ...account }),
      new TestFlags(flags).provider,
      { provide: InternationalConsentService, useValue: consent },
      { provide: ExpediaService, useValue: { hasSelectedHotel: () => hasHotel } satisfies Partial<ExpediaService> },
    ],
  });
  // The mock is shared by all tests here, and calls from an earlier one could spoil the count.
  typed.mockClear();
  const fixture = TestBed.createComponent(TestCosts);
  const { upliftPayment } = fixture.componentInstance;
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // Looks a field up by its label, through the id that the label points to. The first label that
  // contains the text wins, and a label that isn't there throws.
  const fieldOf = (label: string) =>
    element.querySelector<HTMLInputElement>(
      `#${[...element.querySelectorAll('label')].find(({ textContent }) => textContent.includes(label))!.htmlFor}`,
    )!;
  return {
    payment,
    consent,
    upliftPayment,
    fieldOf,
    // The cents are raised, which splits each amount into pieces.
    text: () => shownText(element).replaceAll(/\$ ([\d,]+) \./g, '$$$1.'),
    // A value set by script fires no event, so the input event is sent by hand. The field is then
    // left, and its value is read once everything has settled, which returns the corrected text
    // rather than the typed one.
    async enter(label: string, text: string) {
      const field = fieldOf(label);
      field.focus();
      field.value = text;
      field.dispatchEvent(new Event('input'));
      field.blur();
      await fixture.whenStable();
      return field.value;
    },
    settle: () => fixture.whenStable(),
  };
}

// 5,000 points take off $50, so 100 points are worth a dollar. The trip total stays at $300, as
// the price before both deductions.
it('shows the total only if points and credits lower it', async () => {
  const { text, enter } = await open();
  expect(text()).not.toContain('Trip Total');
  await enter('TavroPoints', '5000');
  await enter('Flight Credits', '20');
  // Only the points may be reported: the 20 typed as credits must not cause a second call.
  expect(typed).toHaveBeenCalledExactlyOnceWith('5000');
  expect(text()).toContain('Trip Total $300.00 Flight Credits -$20.00 5,000 TavroPoints -$50.00');
});

// The 100 still due and the 200 already paid make up the 300 expected as the total.
it('shows the whole price when the airline has taken only a part', async () => {
  const { text } = await open({ totalAmount: 100, totalDue: 100, amountPaid: 200 });
  expect(text()).toMatch(/^Base Fare \$250\.00 .*Taxes and Fees \$50\.00 .*Trip Total \$300\.00 Paid -\$200\.00/);
});

// Points lose their comma and fraction, credits get two decimals, and more than the limit is cut
// down to it. A number followed by letters still counts, as in "12.5abc".
it.each([
  ['TavroPoints', '1500.9', '1500', 1500],
  ['TavroPoints', '12,000', '12000', 12_000],
  ['TavroPoints', '25000', '20000', 20_000],
  ['Flight Credits', '12.5abc', '12.50', 12.5],
  ['Flight Credits', '80', '45.60', 45.6],
  ['Flight Credits', '0', '0.00', 0],
])('corrects %s typed as "%s" to "%s"', async (label, text, shown, applied) => {
  const { enter, payment, upliftPayment } = await open();
  expect(await enter(label, text)).toBe(shown);
  expect(label === 'TavroPoints' ? payment.appliedPoints() : payment.appliedFlightCredits()).toBe(applied);
  // An accepted amount leaves this choice alone, even an amount of 0.
  expect(upliftPayment()).toBe(true);
});

// Starts with 500 points applied, so that there is something to remove. Unlike "12.5abc", "all"
// doesn't begin with a number.
it('removes the applied points if the typed text is not a number, and resets what depended on them', async () => {
  const { enter, payment, upliftPayment, consent } = await open({ appliedPoints: 500 });
  expect(await enter('TavroPoints', 'all')).toBe('');
  expect([payment.appliedPoints(), upliftPayment()]).toEqual([0, false]);
  expect([consent.paymentMethod(), consent.tavroPointsCountry()]).toEqual(['CREDIT_CARD', 'US']);
});

it('shows the points that are still applied after a change to the booking has taken some back', async () => {
  const { enter, payment, fieldOf, settle } = await open();
  await enter('TavroPoints', '5000');
  // Changes the payment without going through the field, which then has to follow it instead of
  // keeping the typed 5000. Zero points show as an empty field.
  payment.updatePointsAndTotal(0);
  await settle();
  expect(fieldOf('TavroPoints').value).toBe('');
});

it("says that points and credits can't be loaded", async () => {
  const { text } = await open({ areBalancesMissing: true });
  expect(text()).toContain('We couldn’t load all of your TavroPoints and flight credits. Try Again');
});

it('shows only subtotal and taxes for a change, whose sum is in the page’s bar, and no hotel that was chosen for another trip', async () => {
  const change = { originalBooking: aBooking(), isNewBooking: false, subtotal: 35 };
  const { text } = await open(change, { hasHotel: true });
  // Anchored at the start and without gaps, so a hotel or a total between the taxes and the
  // credits would fail it.
  expect(text()).toMatch(/^Subtotal \$35\.00 Taxes and Fees \$50\.00 Apply Flight Credits/);
});

// What was owed before decides only the label here; the sum is $300 in both cases. Unlike in the
// test above, points are applied and the sum is shown.
it.each([
  ['Change Total', 0],
  ['Total', 200],
])('says "%s" for a change of a trip that owed $%i before', async (label, owedBefore) => {
  const { text } = await open({ originalBooking: aBooking(), isNewBooking: false, subtotal: 50, owedBefore, appliedPoints: 500 });
  expect(text()).toContain(`Taxes and Fees $50.00 ${label} $300.00`);
});

// Null stands for a new booking. The line has to be the same for both.
it.each([null, aBooking()])('shows what is paid at the rental desk, also when a car is added to a booked trip', async (originalBooking) => {
  const { text } = await open({ originalBooking, dueAtDesk: 14.25 });
  expect(text()).toContain('Taxes and Fees $50.00 Due at the Rental Desk: $14.25');
});

// The second check concerns the fields rather than the card: their note has to know about the
// hotel too.
it('shows the hotel with the amount that is paid there', async () => {
  const { text } = await open({}, { hasHotel: true });
  expect(text()).toContain('Hotel $150.00 + $25.00 Due at Property');
  expect(text()).toContain('TavroPoints cannot be used to purchase hotel.');
});

// Both cases end at 250 - 30 = 220. The 30 comes from the promotion in the first and from the
// payment in the second, where the promotion has just a code.
it.each([
  ['has just been applied', {}, { code: 'SUN10', total: 30, baseFare: 30 }],
  ['a booked trip already has', { discountAmount: 30 }, { code: 'SUN10' }],
])('shows a promotion on the fare that %s beside the price that it lowers', async (_, amounts, promotion) => {
  const { text } = await open(amounts, { promotion });
  expect(text()).toContain('Base Fare was $250.00 , now $220.00');
});

// The add-ons have a price of 0 but cost 3,000 points, which appear once as the cost and once as a
// deduction.
it('shows add-ons in points if they cost no money, and then accepts no other points', async () => {
  const { text } = await open(
    { bookingAncillariesAmount: { price: 0, points: 3000 } },
    { flags: { [FeatureFlag.BundlePoints]: true }, account: { points: 0 } },
  );
  expect(text()).toContain('Add-Ons 3,000 TavroPoints Applied -3,000 Taxes');
  // Neither of the two texts may appear.
  expect(text()).not.toMatch(/Apply TavroPoints|Looking to apply/);
});
