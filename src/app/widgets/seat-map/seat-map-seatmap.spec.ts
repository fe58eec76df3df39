import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aSeatMap } from '../../../testing/seat-maps';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import { UnitAvailability } from '../../core/seats/unit-codes';
import type { ShownSeatMap } from './seat-map-seatmap';
import { SeatMapSeatmap } from './seat-map-seatmap';

const ann = { passengerKey: 'ann', name: { first: 'Ann', last: 'Lee' } };
const bob = { passengerKey: 'bob', name: { first: 'Bob', last: 'Lee' } };
const cabin = aSeatMap({
  rows: [{ count: 2, columns: [1, 3, 7, 9], price: 24, marks: ['PREMIUM'] }],
  exitRow: 2,
  availability: { '1C': UnitAvailability.Reserved },
  passengerKeys: ['ann'],
});

async function showMap(data: ShownSeatMap | null = cabin, displayOnly = false) {
  const guest = signal(ann);
  const selectedSeats = signal<readonly SeatSelection[]>([]);
  const onSelectSeat = vi.fn<(tap: SeatTap) => void>();
  const fixture = TestBed.createComponent(SeatMapSeatmap, {
    bindings: [
      inputBinding('data', () => data),
      inputBinding('passengers', () => [ann, bob]),
      inputBinding('passengerSelected', guest),
      inputBinding('selectedSeats', selectedSeats),
      inputBinding('displayOnly', () => displayOnly),
      outputBinding('onSelectSeat', onSelectSeat),
    ],
  });
  await fixture.whenStable();
  const root = document.body.appendChild(fixture.nativeElement as HTMLElement);
  onTestFinished(() => root.remove());
  const seats = () => [...root.querySelectorAll<HTMLButtonElement>('[role=checkbox]')];
  const seatNamed = (name: string) => seats().find((seat) => seat.ariaLabel?.includes(name))!;
  const press = (code: string, init: KeyboardEventInit = {}) => {
    const event = new KeyboardEvent('keydown', { code, bubbles: true, cancelable: true, ...init });
    document.activeElement!.dispatchEvent(event);
    return event.defaultPrevented;
  };
  return { fixture, root, guest, selectedSeats, onSelectSeat, seats, seatNamed, press };
}

it('says the type and price of each seat, and emits the pressed one', async () => {
  const { fixture, guest, onSelectSeat, seats, seatNamed } = await showMap();
  expect(seats().map((seat) => `${seat.ariaLabel} | ${seat.textContent.trim()}`)).toEqual([
    'Seat 1A, window, Extra Legroom, Family Section, $24, available | $24',
    'Seat 1C is unavailable, aisle, Extra Legroom | ',
    'Seat 1D, aisle, Extra Legroom, Family Section, $24, available | $24',
    'Seat 1F, window, Extra Legroom, Family Section, $24, available | $24',
    'Exit Row Seat 2A, window, Extra Legroom, Family Section, $24, available | $24',
    'Exit Row Seat 2C, aisle, Extra Legroom, Family Section, $24, available | $24',
    'Exit Row Seat 2D, aisle, Extra Legroom, Family Section, $24, available | $24',
    'Exit Row Seat 2F, window, Extra Legroom, Family Section, $24, available | $24',
  ]);
  seatNamed('1C').click();
  expect(onSelectSeat).not.toHaveBeenCalled();
  seatNamed('1D').click();
  const place = { seatmapReference: 'map', departureStation: 'BOS', arrivalStation: 'SAN' };
  expect(onSelectSeat).toHaveBeenCalledExactlyOnceWith({
    ...ann,
    ...place,
    unit: expect.objectContaining({ designator: '1D' }) as unknown,
  });

  guest.set(bob);
  await fixture.whenStable();
  expect(seatNamed('1D').textContent.trim()).toBe('$0');
});

it('is a single tab stop, in which arrow keys move between the seats and a press picks one', async () => {
  const { root, onSelectSeat, seatNamed, press } = await showMap();
  seatNamed('1A').focus();
  expect(press('ArrowRight')).toBe(true);
  expect(document.activeElement).toBe(seatNamed('1D'));
  press('ArrowDown');
  press('Space');
  press('Space', { repeat: true });
  expect(onSelectSeat.mock.calls.map(([{ unit }]) => unit.designator)).toEqual(['2D']);
  // In browsers, Alt with the left arrow key goes back.
  expect(press('ArrowLeft', { altKey: true })).toBe(false);
  expect(press('Tab')).toBe(false);
  const behind = (element: Element) => element.compareDocumentPosition(document.activeElement!) & Node.DOCUMENT_POSITION_FOLLOWING;
  expect([...root.querySelectorAll('button')].every(behind)).toBe(true);
});

it("lets Tab stop only at the guest's own seat, or else at the first free one", async () => {
  const { fixture, guest, selectedSeats, onSelectSeat, seats, seatNamed } = await showMap();
  const stops = async () => {
    await fixture.whenStable();
    return seats().flatMap(({ tabIndex, ariaLabel }) => (tabIndex === 0 ? /Seat (\w+)/.exec(ariaLabel!)![1] : []));
  };
  const take = (name: string) => {
    seatNamed(name).click();
    const tap = onSelectSeat.mock.lastCall![0];
    selectedSeats.update((held) => [
      ...held.filter(({ passengerKey }) => passengerKey !== tap.passengerKey),
      { ...tap, segmentKey: 'segment', seatMapIndex: 0 },
    ]);
  };
  expect(await stops()).toEqual(['1A']);
  take('1A');
  guest.set(bob);
  expect(await stops(), 'the first seat is taken').toEqual(['1D']);
  take('2D');
  expect(await stops()).toEqual(['2D']);
  take('2C');
  expect(await stops(), 'after another choice').toEqual(['2C']);
  guest.set(ann);
  expect(await stops()).toEqual(['1A']);
});

it('shows no prices and nothing to press if nobody is choosing a seat', async () => {
  const { root, onSelectSeat, seats, seatNamed } = await showMap({ seatMap: cabin.seatMap }, true);
  seats().forEach((seat) => seat.click());
  expect(onSelectSeat).not.toHaveBeenCalled();
  expect(root.textContent).not.toContain('$');
  expect(seats().map(({ tabIndex }) => tabIndex)).toEqual(Array(8).fill(-1));
  expect(seatNamed('1A').ariaLabel).toBe('Seat 1A, window, Extra Legroom, available');
});

it('says that there is no seat map', async () => {
  const { root } = await showMap(null);
  expect(root.textContent).toContain('Seat map not available for this flight.');
});
