import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aSeatMap } from '../../../../testing/seat-maps';
import { unitsOfSeatMap } from '../../../core/seats/seat-map';
import { SeatOptions } from './seat-options';

const columns = [1, 3, 7, 9];
const unitsOf = (...marks: string[][]) =>
  unitsOfSeatMap(aSeatMap({ rows: marks.map((each) => ({ count: 1, columns, marks: each })) }).seatMap);

async function show(inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(SeatOptions, {
    bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
  });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const textOf = (selector: string) => [...root.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  return { kinds: textOf('h4'), features: textOf('li'), pictures: root.querySelectorAll('img').length };
}

it.each([
  [unitsOf([], ['PREMIUM'], ['BUSINESS']), ['Tavro Velmar', 'Extra Legroom', 'Standard']],
  [unitsOf([]), ['Standard']],
  [[], ['Standard']],
  [null, []],
])('shows the kinds of seats on a flight, best first', async (units, kinds) => {
  expect(await show({ units })).toMatchObject({ kinds });
});

it.each([
  ['223', false, 'USB and USB-C Power Ports', 1],
  ['223', true, '110v Outlet and USB-A Port', 0],
  ['E90', false, undefined, 1],
])('shows the power outlets of seats on a %s, without first class: %s', async (equipmentType, isNonVelmarA220, power, pictures) => {
  const shown = await show({ units: unitsOf([]), equipmentType, isNonVelmarA220 });
  expect(shown.features.find((feature) => feature.includes('USB'))).toBe(power);
  expect(shown.pictures).toBe(pictures);
});
