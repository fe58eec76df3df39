import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import dayjs from 'dayjs';
import { TestAirline } from '../../../../testing/airline';
import { tap } from '../../../../testing/double-tap';
import { signIn, signOut } from '../../../../testing/sign-in';
import { keepTickedCompanions, tickedCompanions } from '../../../core/guests/ticked-companions';
import { StoreService } from '../../../core/state/store-service';
import type { GuestCounts, GuestSelection } from './guest-selection';
import { PassengerSelection } from './passenger-selection';

const airline = new TestAirline();
beforeEach(() => TestBed.configureTestingModule({ providers: airline.providers }));

async function start(counts: GuestCounts = { adultCount: 1, childCount: 0, infantCount: 0 }, keepsCompanions = false) {
  const saved = vi.fn<(selection: GuestSelection) => void>();
  const shortOfAdults = vi.fn();
  const state = {
    counts: signal(counts),
    startDate: signal<string | null>(null),
    endDate: signal<string | null>(null),
    canSelect: signal(true),
  };
  const fixture = TestBed.createComponent(PassengerSelection, {
    bindings: [
      inputBinding('initialPassengerCount', state.counts),
      inputBinding('startDate', state.startDate),
      inputBinding('endDate', state.endDate),
      inputBinding('canSelectPassengers', state.canSelect),
      inputBinding('keepsCompanions', () => keepsCompanions),
      outputBinding('passengerCountSaved', saved),
      outputBinding('paxChangeError', shortOfAdults),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const press = async (target: Element | null | undefined) => {
    (target as HTMLElement).click();
    await fixture.whenStable();
  };
  const row = (label: string) => element.querySelector(`[aria-label="${label}"]`);
  const face = () => element.querySelector<HTMLElement>('[aria-expanded]')!;
  return {
    ...state,
    saved,
    shortOfAdults,
    press,
    face,
    lastCounts: () => {
      const { adultCount, childCount, infantCount } = saved.mock.lastCall![0].guestCounts;
      return [adultCount, childCount, infantCount];
    },
    more: (label: string) => press(row(label)?.querySelector('[aria-label^=Increase]')),
    openCompanions: async () => {
      if (face().getAttribute('aria-expanded') === 'false') await press(face());
      await press(element.querySelector('.companions-head'));
    },
    tick: (name: string) =>
      press([...element.querySelectorAll('label')].find((label) => label.textContent.includes(name))?.querySelector('input')),
    companions: () =>
      [...element.querySelectorAll('label')].map(
        (label) => label.textContent.trim() + (label.querySelector('input')!.checked ? ' is picked' : ''),
      ),
    picked: () =>
      [...element.querySelectorAll('label')].flatMap((label) => (label.querySelector('input')!.checked ? label.textContent.trim() : [])),
    startOver: () => fixture.componentInstance.startOver(),
    storeCompanions: () => fixture.componentInstance.storeCompanions(),
    settled: () => fixture.whenStable(),
    text: () => element.textContent,
  };
}

it('emits the displayed guests before a press outside takes effect', async () => {
  const { press, face, more, saved, lastCounts } = await start();
  await press(face());
  await more('Adults');
  await more('Adults');
  await more('Lap Infants');
  expect(saved).not.toHaveBeenCalled();
  const search = document.createElement('button');
  const searchedFor = vi.fn<(counts: number[]) => void>();
  search.addEventListener('click', () => searchedFor(lastCounts()));
  document.body.append(search);
  await press(search);
  expect(searchedFor).toHaveBeenCalledWith([3, 0, 1]);
  expect(saved).toHaveBeenCalledOnce();
  expect(face().getAttribute('aria-expanded')).toBe('false');
  expect(face().textContent).toContain('4 Guests 3 Adults, 1 Lap Infant');
  search.remove();
});

it('counts every press, however fast', async () => {
  const { press, face, more, settled, lastCounts } = await start();
  await press(face());
  void more('Adults');
  void more('Adults');
  void more('Children');
  await settled();
  await press(document.body);
  expect(lastCounts()).toEqual([3, 1, 0]);
});

it('explains what is missing until a route is chosen', async () => {
  const { press, face, canSelect, settled } = await start();
  canSelect.set(false);
  await settled();
  await press(face());
  expect(face().textContent).toContain('Select an origin and destination');
  expect(face().getAttribute('aria-expanded')).toBe('false');
});

it("offers only the signed-in member's companions", async () => {
  const { openCompanions, companions, settled } = await start();
  await signIn(airline);
  await vi.waitFor(openCompanions);
  expect(companions()).toEqual(['Maya Kline is picked', 'Theo Kline', 'Lily Kline', 'Noah Bennett']);
  signOut();
  await settled();
  expect(companions()).toEqual([]);
  await signIn(airline, 'priya@tavro.example');
  await vi.waitFor(async () => {
    await settled();
    expect(companions()).toEqual(['Priya Raman is picked']);
  });
});

it.each([
  ['name', { firstName: '', lastName: '' }],
  ['birthday', { birthdate: null }],
])('offers members who have just signed up only once they have a %s', async (_, missing) => {
  const { openCompanions, companions, settled } = await start();
  const user = await signIn(airline);
  await vi.waitFor(openCompanions);
  const { userSubject } = TestBed.inject(StoreService);
  const complete = { ...user, profile: { ...user.profile, id: 'new' } };
  userSubject.next({ ...complete, profile: { ...complete.profile, ...missing } });
  await settled();
  expect(companions()).toEqual([]);
  userSubject.next(complete);
  await vi.waitFor(async () => {
    await settled();
    expect(companions()[0]).toBe('Maya Kline is picked');
  });
});

it('stays open on a double tap on its field', async () => {
  const { face, settled } = await start();
  for (let taps = 1; taps <= 2; taps++) {
    tap(face());
    await settled();
    expect(face().getAttribute('aria-expanded')).toBe('true');
  }
});

it('counts companions by their age on the day of departure, and removes a lap infant without an adult', async () => {
  const page = await start();
  const { birthdate } = (await signIn(airline)).profile;
  await vi.waitFor(page.openCompanions);
  // Before the member's own 13th birthday, there is no adult.
  const day = (years: number) => `${Number(birthdate!.slice(0, 4)) + years}-01-01`;
  await page.more('Lap Infants');
  page.startDate.set(day(13));
  await page.settled();
  expect(page.lastCounts()).toEqual([0, 1, 0]);
  expect(page.shortOfAdults).toHaveBeenCalledOnce();
  // The next press outside must keep the corrected counts.
  await page.press(document.body);
  expect(page.lastCounts()).toEqual([0, 1, 0]);
});

it('gives a lap infant who turns 2 before the return flight a seat, and explains why', async () => {
  const page = await start();
  await signIn(airline);
  await vi.waitFor(page.openCompanions);
  await page.tick('Lily');
  await page.press(document.body);
  expect(page.lastCounts()).toEqual([1, 0, 1]);
  const { birthdate } = page.saved.mock.lastCall![0].selectedCompanions.find(({ firstName }) => firstName === 'Lily')!;
  const secondBirthday = `${Number(birthdate!.slice(0, 4)) + 2}${birthdate!.slice(4, 10)}`;
  page.startDate.set(dayjs(secondBirthday).subtract(3, 'day').format('YYYY-MM-DD'));
  page.endDate.set(secondBirthday);
  await page.settled();
  expect(page.lastCounts()).toEqual([1, 1, 0]);
  expect(page.text()).toContain('Lily turns 2 before the way back and needs a seat.');
  page.endDate.set(null);
  await page.settled();
  expect(page.lastCounts()).toEqual([1, 0, 1]);
  expect(page.text()).not.toContain('turns 2');
});

it.each([
  ['the member until the traveller chooses', null, ['Maya Kline']],
  ['nobody if all guests were typed by hand', [], []],
])('picks %s when the search of a trip is changed', async (_, chosen, picked) => {
  await signIn(airline);
  if (chosen) keepTickedCompanions(chosen);
  const page = await start(undefined, true);
  await vi.waitFor(page.openCompanions);
  expect(page.picked()).toEqual(picked);
});

it('starts over with the member alone', async () => {
  const page = await start();
  await signIn(airline);
  await vi.waitFor(page.openCompanions);
  await page.tick('Noah');
  await page.tick('Maya');
  expect(page.picked()).toEqual(['Noah Bennett']);
  page.startOver();
  await page.settled();
  expect(page.picked()).toEqual(['Maya Kline']);
});

it('stores the picked companions only when a search begins, because the pages of a trip in hand read them too', async () => {
  const page = await start();
  await signIn(airline);
  await vi.waitFor(page.openCompanions);
  await page.tick('Theo');
  await page.press(document.body);
  const stored = () => tickedCompanions()?.map(({ firstName }) => firstName);
  expect(stored()).toBeUndefined();
  page.storeCompanions();
  expect(stored()).toEqual(['Maya', 'Theo']);
});

it("restarts with the form's counts and the companions that fit them", async () => {
  const page = await start();
  await signIn(airline);
  await vi.waitFor(page.openCompanions);
  await page.tick('Noah');
  await page.tick('Theo');
  await page.press(document.body);
  expect(page.lastCounts()).toEqual([2, 1, 0]);
  page.counts.set({ adultCount: 1, childCount: 0, infantCount: 0 });
  await page.settled();
  await page.openCompanions();
  await page.openCompanions();
  expect(page.companions().filter((each) => each.includes('picked'))).toEqual(['Maya Kline is picked']);
});
