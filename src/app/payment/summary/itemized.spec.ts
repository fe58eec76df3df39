import type { Type } from '@angular/core';
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { aPayment } from '../../../testing/payments';
import { shownText } from '../../../testing/shown-text';
import { noAncillaryDifferences } from '../../core/model/booking/ancillary-differences';
import type { PassengerFee } from '../../core/model/booking/booking';
import { ModalController } from '../../ui/modal/modal-controller';
import { buildBagsByFlight } from './bags-by-flight';
import { ItemizedBagsModal } from './itemized-bags-modal';
import { ItemizedExtrasModal } from './itemized-extras-modal';
import { ItemizedSeatsModal } from './itemized-seats-modal';

const bag = (flightReference: string, ssrCode: string, ...amounts: number[]): PassengerFee => ({
  flightReference,
  ssrCode,
  serviceCharges: amounts.map((amount, i) => ({ amount, ...(i && { detail: 'Fee OR' }) })),
});
const seat = (unitDesignator: string) => ({ seats: [{ unitKey: unitDesignator, unitDesignator }] });

/** Two flights out and one back, for a guest with a bundle and one without. */
const trip = aBooking({
  journeys: [
    aJourney({
      journeyKey: 'out',
      segments: [
        aSegment({ flightReference: 'out 1', passengerSegment: aboard({ bundleCode: 'AZU', ...seat('3A') }, seat('3B')) }),
        aSegment({ segmentKey: '2', flightReference: 'out 2', passengerSegment: aboard({}, seat('12C')) }),
      ],
    }),
    aJourney({
      journeyKey: 'back',
      segments: [
        aSegment({
          flightReference: 'back',
          passengerSegment: aboard({}, {}),
          legs: [aLeg({ designator: { origin: 'TPA', destination: 'DEN' } })],
        }),
      ],
    }),
  ],
  guests: [
    { name: { first: 'Maya', last: 'Kim' }, fees: [bag('out 1', 'CB1', 40.1), bag('out 1', 'CB2', 40, 40)] },
    {
      name: { first: 'Leo', last: 'Kim' },
      fees: [
        bag('back', 'COB', 30),
        bag('back', 'COB', 30.2),
        { flightReference: 'out 1', code: 'SEAT', serviceCharges: [{ amount: 20 }] },
      ],
    },
  ],
});

async function open(modal: Type<unknown>, payment = aPayment({ booking: trip }), inputs: Record<string, unknown> = {}) {
  const dismiss = vi.fn<ModalController['dismiss']>().mockResolvedValue(true);
  TestBed.configureTestingModule({ providers: [payment.provider, { provide: ModalController, useValue: { dismiss } }] });
  const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(modal, { bindings });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    dismiss,
    text: () => shownText(element),
    async press(name: string) {
      const targets = [...element.querySelectorAll<HTMLElement>('button, label')];
      targets.find(({ textContent }) => textContent.trim() === name)!.click();
      await fixture.whenStable();
    },
  };
}

it('adds bought bags to those in the bundle, on the journey that they are for', () => {
  const { 'out 1': out, back } = buildBagsByFlight(trip);
  // One of the fees was waived, but its bag still counts.
  expect(out!['guest 0']).toEqual({ carryOn: { count: 1, total: null }, checkedBags: { count: 4, total: 40.1 } });
  expect(back!['guest 0']).toEqual({ carryOn: { count: 0, total: null }, checkedBags: { count: 0, total: null } });
  expect(back!['guest 1']!.carryOn).toEqual({ count: 2, total: 60.2 });
});

it('lists the bags of one journey, and of the other on request', async () => {
  const { text, press, dismiss } = await open(ItemizedBagsModal);
  expect(text()).toContain('Maya Kim Guest 1 4 Checked Bags $40.10 1 Carry-on Bag $0.00 Leo Kim Guest 2 No Bags $--.--');
  expect(text()).toContain('TOTAL 4 Checked Bags, 1 Carry-on Bag');
  await press('Return Flight');
  expect(text()).toContain('Maya Kim Guest 1 No Bags $--.-- Leo Kim Guest 2 2 Carry-on Bags $60.20');
  await press('Edit Bags');
  expect(dismiss).toHaveBeenCalledExactlyOnceWith('back');
});

it('begins with the only journey that can be edited, and offers no edit of the other', async () => {
  const { text, press } = await open(ItemizedBagsModal, undefined, { editableKeys: ['back'] });
  expect(text()).toMatch(/Leo Kim Guest 2 2 Carry-on Bags .* Edit Bags$/);
  await press('Outbound Flight');
  expect(text()).toMatch(/Maya Kim Guest 1 4 Checked Bags/);
  expect(text()).not.toContain('Edit Bags');
});

it('begins with the first journey that can be edited, even if that is the return flight', async () => {
  const { press, dismiss } = await open(ItemizedSeatsModal, undefined, { editableKeys: ['back', 'out'] });
  await press('Edit Seats');
  expect(dismiss).toHaveBeenCalledExactlyOnceWith('back');
});

it('lists the seats flight by flight, including flights without one', async () => {
  const { text } = await open(ItemizedSeatsModal);
  expect(text()).toContain('Maya Kim Guest 1 3A Flight 1 of 2 $0.00 N/A Flight 2 of 2 $--.--');
  expect(text()).toContain('Leo Kim Guest 2 3B Flight 1 of 2 $20.00 12C Flight 2 of 2 $0.00');
});

it('shows only the journey that is being changed', async () => {
  const { text } = await open(ItemizedSeatsModal, undefined, { adjustingJourneyKey: 'back' });
  expect(text()).toMatch(/Return Flight.*Maya Kim Guest 1 N\/A \$--\.--/);
  expect(text()).not.toMatch(/Outbound Flight|Edit Seats/);
});

it('says of a change without extras only that none were added or removed', async () => {
  const { text } = await open(ItemizedExtrasModal, aPayment({ originalBooking: trip, extrasChangesDetails: noAncillaryDifferences() }));
  expect(text()).toBe('Extras Cart No extras added or removed Add Additional Extras');
});

const protection = { title: 'Travel Guard® Trip Protection', details: [] };
it.each([
  ['none', noAncillaryDifferences(), 'Extras Cart You have no extras yet Add Additional Extras'],
  [
    'trip protection alone',
    { ...noAncillaryDifferences(), totalCount: 1, addedCount: 1, addedAncillaryDetails: [protection] },
    'Extras Cart 1 Extra Added Travel Guard® Trip Protection Add Additional Extras',
  ],
  [
    'removed ones first',
    {
      totalCount: 2,
      addedCount: 1,
      addedAncillaryDetails: [protection],
      removedCount: 1,
      removedAncillaryDetails: [{ title: 'WiFi', details: ['DEN to TPA', 'TPA to DEN'] }],
    },
    'Extras Cart 1 Extra Removed WiFi DEN to TPA TPA to DEN 1 Extra Added Travel Guard® Trip Protection Edit Extras',
  ],
])('lists the extras: %s', async (_, extrasChangesDetails, expected) => {
  const { text } = await open(ItemizedExtrasModal, aPayment({ extrasChangesDetails }));
  expect(text()).toBe(expected);
});
