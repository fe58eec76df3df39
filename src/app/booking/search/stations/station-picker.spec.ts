import { ChangeDetectionStrategy, Component, inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { signIn } from '../../../../testing/sign-in';
import type { Station } from '../../../core/model/resources';
import { PrimaryResourcesService } from '../../../core/stations/primary-resources-service';
import { providePlatform } from '../../../platform/provide-platform';
import { StationControl } from './station-control';
import type { StationChoice } from './station-picker';
import { StationPicker } from './station-picker';

const airline = new TestAirline();
beforeEach(() => TestBed.configureTestingModule({ providers: [...airline.providers, ...providePlatform()] }));

const loadStations = () => firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());

async function start(isOrigin = true) {
  const chosen = vi.fn<(choice: StationChoice) => void>();
  const selected = signal<Station | null>(null);
  const fixture = TestBed.createComponent(StationPicker, {
    bindings: [inputBinding('isOrigin', () => isOrigin), inputBinding('selected', selected), outputBinding('selectStationEmit', chosen)],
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
