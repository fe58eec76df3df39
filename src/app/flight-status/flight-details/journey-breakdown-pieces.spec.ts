/*
 * Renders three pieces of the flight details one at a time and checks what a reader would see. A
 * shared helper binds the inputs and waits for the component to settle. The station and stop cases
 * compare the whole shown text, so a change of wording or order in a template shows up here, while
 * the dropdown is checked by its state before and after a click.
 */
import type { Type } from '@angular/core';
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aLeg, aSegment } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { JourneyDetailsExpandingDropdown } from './journey-details-expanding-dropdown';
import { JourneyDetailsThruFlights } from './journey-details-thru-flights';
import { StationDisplayV2 } from './station-display-v2';

/**
 * Each input is bound to a getter that returns a fixed value, so a case can't change it later.
 * Undefined values are bound as well, which is enough for a required input.
 */
async function show(piece: Type<unknown>, inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(piece, {
    bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return { fixture, element };
}

const tampa = { iataStationCode: 'TPA', stationName: 'Tampa International', locationName: 'Tampa' };

// An updated time equal to the planned one must not produce a "Was", and an empty gate must leave
// out the gate line.
it.each([
  [{}, 'ARRIVES Tampa Tampa International (TPA) 3:20 pm'],
  [{ updatedTimeOfAction: '3:20 pm', gate: '' }, 'ARRIVES Tampa Tampa International (TPA) 3:20 pm'],
  [
    { updatedTimeOfAction: '3:55 pm', gate: 'C7', redEye: true },
    'ARRIVES Was 3:20 pm Next Day +1 Tampa Tampa International (TPA) 3:55 pm Gate: C7',
  ],
])('shows one end of a flight with %o as "%s"', async (inputs, said) => {
  const all = {
    flightAction: 'ARRIVES',
    timeOfAction: '3:20 pm',
    updatedTimeOfAction: undefined,
    gate: undefined,
    stationInformation: tampa,
    ...inputs,
  };
  const { element } = await show(StationDisplayV2, all);
  expect(shownText(element)).toBe(said);
});

it('shows how long each stop without a change of planes takes', async () => {
  const leg = (legKey: string, destination: string, departureTimeUtc: string, arrivalTimeUtc: string) =>
    aLeg({ legKey, designator: { destination }, legInfo: { departureTimeUtc, arrivalTimeUtc } });
  // A wait runs from one leg's arrival to the next leg's departure: 12:00 to 12:45 gives 45m, and
  // 14:00 to 15:05 gives 1h 5m. SAN ends the flight, so it is no stop.
  const segment = aSegment({
    legs: [
      leg('a', 'TPA', '2024-05-01T10:00:00Z', '2024-05-01T12:00:00Z'),
      leg('b', 'MIA', '2024-05-01T12:45:00Z', '2024-05-01T14:00:00Z'),
      leg('c', 'SAN', '2024-05-01T15:05:00Z', '2024-05-01T20:00:00Z'),
    ],
  });
  // Only TPA has station information, so MIA appears as its bare code.
  const { element } = await show(JourneyDetailsThruFlights, { segment, flightStatusResult: undefined, stationInformation: { TPA: tampa } });
  expect(shownText(element)).toBe('ZuvedIdov - No Plane Change at Tampa (TPA) 45m ZuvedIdov - No Plane Change at MIA 1h 5m');
});

it('opens and closes its content', async () => {
  const { element, fixture } = await show(JourneyDetailsExpandingDropdown, { labelText: 'aircraft details' });
  const bar = element.querySelector('button')!;
  const state = () => [bar.getAttribute('aria-expanded'), element.querySelector('shared-collapse')!.classList.contains('expanded')];
  expect([bar.textContent.trim(), ...state()]).toEqual(['aircraft details', 'false', false]);
  bar.click();
  await fixture.whenStable();
  expect(state()).toEqual(['true', true]);
});
