import { ChangeDetectionStrategy, Component, inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { signIn } from '../../../../testing/sign-in';
import type { Station } from '../../../core/model/resources';
import { StoreService } from '../../../core/state/store-service';
import { PrimaryResourcesService } from '../../../core/stations/primary-resources-service';
import { providePlatform } from '../../../platform/provide-platform';
import { StationControl } from './station-control';
import type { StationChoice } from './station-picker';
import { StationPicker } from './station-picker';

const airline = new TestAirline();
beforeEach(() => TestBed.configureTestingModule({ providers: [...airline.providers, ...providePlatform()] }));

const loadStations = () => firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());

const station = (code: string) =>
  TestBed.inject(StoreService)
    .snapshot()
    .primaryResources!.stations.values.find(({ stationCode }) => stationCode === code)!;

async function start(isOrigin = true, { stations, other }: { stations?: readonly Station[]; other?: Station } = {}) {
  const chosen = vi.fn<(choice: StationChoice) => void>();
  const selected = signal<Station | null>(null);
  const fixture = TestBed.createComponent(StationPicker, {
    bindings: [
      inputBinding('isOrigin', () => isOrigin),
      inputBinding('selected', selected),
      inputBinding('stations', () => stations),
      inputBinding('otherStation', () => other),
      outputBinding('selectStationEmit', chosen),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const box = element.querySelector('input')!;
  return {
    element,
    selected,
    box,
    press: async (target: Element | null | undefined) => {
      (target as HTMLElement).click();
      await fixture.whenStable();
    },
    key: async (key: string) => {
      box.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true, bubbles: true }));
      await fixture.whenStable();
    },
    type: async (text: string) => {
      box.value = text;
      box.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    },
    settled: () => fixture.whenStable(),
    /** Browsers send the same event when the list changes below a resting mouse, but then the movement is 0. */
    mouse: async (code: string, movementX: number) => {
      const event = new MouseEvent('mousemove', { bubbles: true, movementX, movementY: 0 });
      element.querySelector(`[id$=${code}]`)!.dispatchEvent(event);
      await fixture.whenStable();
    },
    offered: () => [...element.querySelectorAll('[role=option]')].map((option) => option.id.slice(-3)),
    choices: () => chosen.mock.calls.map(([{ station, autoAdvance }]) => [station?.stationCode, autoAdvance]),
  };
}

it('finds a station by the typed text, and emits it', async () => {
  await loadStations();
  const { box, press, key, type, offered, choices } = await start();
  await press(box);
  expect(offered()).toHaveLength(32);
  // Tab doesn't choose a station that the traveller hasn't moved to.
  await key('Tab');
  expect(choices()).toEqual([]);
  await type('la');
  expect(offered().slice(0, 2)).toEqual(['LAS', 'LAX']);
  await key('ArrowDown');
  await key('Enter');
  expect(choices()).toEqual([['LAX', false]]);
  expect(box.value).toBe('Los Angeles');
  expect(offered()).toEqual([]);
});

it.each([
  { movement: 0, key: 'Enter', typed: 'l', expected: ['LAS'], why: 'a resting mouse changes nothing' },
  { movement: 0, key: 'Tab', typed: '', expected: [], why: 'Tab chooses nothing that nobody pointed at' },
  { movement: 2, key: 'Enter', typed: 'l', expected: ['LAX'], why: 'a moving mouse highlights a station' },
])('$why', async ({ movement, key: pressed, typed, expected }) => {
  await loadStations();
  const { box, press, key, type, mouse, choices } = await start();
  await press(box);
  if (typed) await type(typed);
  await mouse('LAX', movement);
  await key(pressed);
  expect(choices().map(([code]) => code)).toEqual(expected);
});

it('chooses from the new list, even if the mouse has moved over the old one', async () => {
  await loadStations();
  const { box, press, key, type, mouse, choices } = await start();
  await press(box);
  const late = type('den');
  await mouse('SJD', 3);
  await late;
  await key('Enter');
  expect(choices()).toEqual([['DEN', false]]);
});

it.each([
  ['tam', "We don't fly there from Boston"],
  ['xyz', 'No Stations Found'],
])('says for "%s": %s', async (typed, message) => {
  await loadStations();
  const { box, press, type, element } = await start(false, { stations: [station('DEN')], other: station('BOS') });
  await press(box);
  await type(typed);
  expect(element.querySelector('[role=status]')!.textContent.trim()).toMatch(new RegExp(`^${message}`));
});

it('keeps its station when the traveller leaves without choosing another, and drops it when cleared', async () => {
  await loadStations();
  const { element, box, press, type, offered, choices } = await start();
  await press(box);
  await press(element.querySelector('[id$=BOS]'));
  await press(box);
  await type('xyz');
  expect(element.textContent).toContain('No Stations Found');
  await press(document.body);
  expect(box.value).toBe('Boston');
  await press(box);
  await press(element.querySelector('[aria-label=Clear]'));
  expect(choices()).toEqual([
    ['BOS', false],
    [undefined, false],
  ]);
  expect(offered()).toHaveLength(32);
});

it('can be cleared with the keyboard once its text is deleted', async () => {
  await loadStations();
  const { element, box, press, key, type, offered, choices } = await start();
  await press(box);
  await press(element.querySelector('[id$=BOS]'));
  await press(box);
  await key('Backspace');
  await type('');
  expect(choices()).toEqual([['BOS', false]]);
  await key('Backspace');
  expect(choices().at(-1)).toEqual([undefined, false]);
  expect(offered()).toHaveLength(32);
});

it.each([
  ['fills in the preferred origin when a member signs in', true, false, [['BOS', true]]],
  ['leaves the destination unchanged when a member signs in', false, false, []],
  ['leaves a chosen origin unchanged when a member signs in', true, true, []],
])('%s', async (_, isOrigin, hasStation, expected) => {
  const resources = await loadStations();
  const { selected, settled, choices } = await start(isOrigin);
  if (hasStation) selected.set(resources!.stations.values[1]!);
  await signIn(airline);
  await settled();
  expect(choices()).toEqual(expected);
});

it("doesn't fill in the preferred origin when we don't fly from there to the chosen destination", async () => {
  await loadStations();
  const { settled, choices } = await start(true, { other: station('MEX') });
  await signIn(airline);
  await settled();
  expect(choices()).toEqual([]);
});

it("shows an error when the stations can't be loaded, and tries again", async () => {
  await airline.trouble({ operation: 'primaryResources', status: 503 });
  const { element, box, press, settled, offered } = await start();
  await press(box);
  await vi.waitFor(() => expect(element.textContent).toContain('We couldn’t load the airports.'));
  await press([...element.querySelectorAll('button')].at(-1));
  await vi.waitFor(async () => {
    await settled();
    expect(offered()).toHaveLength(32);
  });
});

@Component({
  imports: [ReactiveFormsModule, StationControl, StationPicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<shared-flight-search-station-selection [formControl]="station" />`,
})
class StationForm {
  readonly station = new FormControl<Station | null>(null);
}

it('works as a form control', async () => {
  const { stations } = (await loadStations())!;
  const [boston, denver] = ['BOS', 'DEN'].map((code) => stations.values.find(({ stationCode }) => stationCode === code)!);
  const fixture = TestBed.createComponent(StationForm);
  fixture.componentInstance.station.setValue(boston!);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('input')!.value).toBe('Boston');
  (fixture.debugElement.children[0]!.componentInstance as StationPicker).selectStation(denver!);
  expect(fixture.componentInstance.station.value).toBe(denver);
});
