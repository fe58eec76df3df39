import type { WritableSignal } from '@angular/core';
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { PetcCard } from './petc-card';
import type { PetcAssignment, PetcChanges } from './petc-changes';
import { petsAfter } from './petc-changes';
import type { PetcAvailableCount } from './petc-places';

const places = (withoutCommitted: number, ...holders: string[]): PetcAvailableCount => ({
  withoutCommitted,
  withCommitted: withoutCommitted + holders.length,
  holders,
});
const pet = (paxKey: string, ...journeyKeys: string[]): PetcAssignment => ({
  paxKey,
  journeyPetcFlags: Object.fromEntries(journeyKeys.map((key) => [key, true] as const)),
});
const journeys = { out: 'San Diego', back: 'Boston' };

interface Offer {
  initialPetc?: PetcAssignment[];
  originalPetc?: PetcAssignment[];
  wantedPetc?: PetcAssignment[];
  availableCount?: Partial<Record<string, PetcAvailableCount>>;
  velmarOrExitRowFlags?: Record<string, Record<string, boolean>>;
  journeyKeys?: (keyof typeof journeys)[];
  internationalFlight?: boolean;
}

async function show(offer: Offer = {}, parentForm = new FormGroup({})) {
  const {
    journeyKeys = ['out', 'back'],
    availableCount: count = { out: places(4), back: places(4) },
    wantedPetc: wanted = null,
    ...given
  } = offer;
  const emitted: PetcChanges[] = [];
  const toasts: string[] = [];
  const notifications = { showNotification: (text: string) => Promise.resolve(void toasts.push(text)) };
  TestBed.configureTestingModule({ providers: [{ provide: NotificationService, useValue: notifications }] });
  const availableCount: WritableSignal<unknown> = signal(count);
  const inputs = {
    price: 80,
    passengers: ['Ada', 'Ben', 'Cleo'].map((first) => ({ passengerKey: first.toLowerCase(), name: { first, last: 'Kline' } })),
    journeyInfos: journeyKeys.map((journeyKey) => ({ journeyKey, destination: journeys[journeyKey] })),
    ...given,
    parentForm,
  };
  const wantedPetc = signal<readonly PetcAssignment[] | null>(wanted);
  const keep = (changes: PetcChanges) => {
    emitted.push(changes);
    wantedPetc.set(petsAfter(given.initialPetc ?? [], changes));
  };
  const fixture = TestBed.createComponent(PetcCard, {
    bindings: [
      ...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
      inputBinding('availableCount', availableCount),
      inputBinding('wantedPetc', wantedPetc),
      outputBinding<PetcChanges>('petcChanges', keep),
    ],
  });
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const press = async (text: string) => {
    [...screen.querySelectorAll('button')].find((button) => button.textContent.includes(text))!.click();
    await fixture.whenStable();
  };
  const choose = async (id: string, value: string) => {
    const select = screen.querySelector<HTMLSelectElement>(`#${id}`)!;
    select.value = value;
    select.dispatchEvent(new Event('change'));
    await fixture.whenStable();
  };
  const tick = async (at: number) => {
    screen.querySelectorAll<HTMLInputElement>('input[type=checkbox]')[at]!.click();
    await fixture.whenStable();
  };
  const names = (list: PetcChanges['add']) => list.map(({ paxKey, journeyKey }) => `${paxKey} ${journeyKey}`);
  /** The flights on the card, with those that are ticked and those that can't be. */
  const flights = () =>
    [...screen.querySelectorAll<HTMLInputElement>('input[type=checkbox]')].map(
      ({ checked, disabled }) => `${checked ? 'ticked' : 'free'}${disabled ? ', disabled' : ''}`,
    );
  const latest = () => ({ add: names(emitted.at(-1)!.add), remove: names(emitted.at(-1)!.remove) });
  return { fixture, screen, parentForm, availableCount, emitted, toasts, press, choose, tick, flights, latest };
}

it('adds the pet right away if there is only one flight, and removes it again', async () => {
  const { screen, parentForm, emitted, press, latest } = await show({ journeyKeys: ['out'] });
  expect([parentForm.enabled, emitted]).toEqual([false, []]);
  const button = screen.querySelector('button')!;
  button.focus();
  await press('Travel With Your Pet');
  expect(document.activeElement, 'the keyboard stays on the button').toBe(button);
  expect([parentForm.enabled, parentForm.valid, latest().add]).toEqual([true, true, ['ada out']]);
  expect(screen.querySelector('fieldset')).toBeNull();
  expect(screen.textContent).toContain('On the flight to San Diego');
  await press('Remove From Booking');
  expect([parentForm.enabled, latest().add]).toEqual([false, []]);
});

it('rejects a pet without a flight, and shows the error when the traveller tries to save', async () => {
  const { fixture, screen, parentForm, press, tick, latest } = await show();
  await press('Travel With Your Pet');
  expect([parentForm.valid, screen.textContent.includes('At least one flight')]).toEqual([false, false]);
  parentForm.markAllAsTouched();
  await fixture.whenStable();
  expect(screen.querySelector('.ng-invalid')?.textContent).toContain('At least one flight must be selected.');
  await tick(1);
  expect([parentForm.valid, latest().add]).toEqual([true, ['ada back']]);
  expect(screen.textContent).not.toContain('At least one flight');
});

it("gives each pet a different guest, and shows a message when a pet's new guest may not have it", async () => {
  const { screen, toasts, press, choose, tick, latest } = await show({ velmarOrExitRowFlags: { cleo: { out: true } } });
  await press('Travel With Your Pet');
  await choose('pet-count-select', '2');
  await tick(0);
  await tick(2);
  expect(latest().add).toEqual(['ada out', 'ben out']);
  const offered = [...screen.querySelectorAll<HTMLOptionElement>('#passenger-1-select option')].map(({ value }) => value);
  expect(offered).toEqual(['ada', 'cleo']);
  await choose('passenger-1-select', 'cleo');
  expect(toasts[0]).toMatch(/^If you are trying to swap Guests/);
  expect(latest().add).toEqual(['ben out']);
});

it("starts with the booking's pets, and reports those that no longer fit or are removed", async () => {
  const booked = [pet('ada', 'out'), pet('ben', 'out'), pet('cleo', 'out')];
  const { press, latest } = await show({ initialPetc: booked, availableCount: { out: places(2), back: places(0) } });
  expect(latest()).toEqual({ add: ['ada out', 'ben out'], remove: ['cleo out'] });
  await press('Remove From Booking');
  expect(latest()).toEqual({ add: [], remove: ['ada out', 'ben out', 'cleo out'] });
});

it('keeps the choice when the page shows the card again in the same form after a failed save', async () => {
  const parentForm = new FormGroup({});
  const first = await show({}, parentForm);
  await first.press('Travel With Your Pet');
  expect(parentForm.invalid).toBe(true);
  first.fixture.destroy();
  TestBed.resetTestingModule();
  const second = await show({ wantedPetc: [pet('ben', 'back')] }, parentForm);
  expect([second.flights(), parentForm.valid]).toEqual([['free', 'ticked'], true]);
});

it('reports nothing about a moved pet that has the last place on its new flight', async () => {
  const { emitted, flights } = await show({
    initialPetc: [pet('ada', 'out')],
    originalPetc: [pet('ada', 'old flight')],
    availableCount: { out: places(0, 'ada'), back: places(0) },
  });
  expect([flights(), emitted]).toEqual([['ticked', 'free, disabled'], []]);
});

it('unticks a flight whose last place was taken by somebody else, and keeps the other one', async () => {
  const { fixture, availableCount, press, tick, flights, latest } = await show();
  await press('Travel With Your Pet');
  await tick(0);
  await tick(1);
  availableCount.set({ out: places(0), back: places(4) });
  await fixture.whenStable();
  expect([flights(), latest().add]).toEqual([['free, disabled', 'ticked'], ['ada back']]);
});

it('closes when the only flight is full, without adding a pet for somebody else', async () => {
  const { fixture, parentForm, availableCount, press, latest } = await show({
    journeyKeys: ['out'],
    availableCount: { out: places(1, 'ben') },
  });
  await press('Travel With Your Pet');
  expect(latest().add).toEqual(['ada out']);
  availableCount.set({ out: places(0, 'ben') });
  await fixture.whenStable();
  expect([parentForm.enabled, latest().add]).toEqual([false, []]);
});

it('drops pets when fewer places are left', async () => {
  const { fixture, availableCount, latest } = await show({ wantedPetc: [pet('ada', 'out'), pet('ben', 'out')] });
  availableCount.set({ out: places(1), back: places(0) });
  await fixture.whenStable();
  expect(latest().add).toEqual(['ada out']);
});

it.each<[Offer, string]>([
  [{ internationalFlight: true }, 'Pets are only allowed to travel on U.S. domestic flights.'],
  [{ availableCount: {} }, "We're sorry. No more pet bookings are available for this booking."],
])('disables the button and explains why: %j', async (offer, text) => {
  const { screen } = await show(offer);
  expect(screen.querySelector('button')!.disabled).toBe(true);
  expect(screen.textContent).toContain(text);
});
