/*
 * Checks that the seats are rendered once, whether or not the plane is drawn around them.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aSeatMap } from '../../../testing/seat-maps';
import { CabinView } from './cabin-view';

it.each([
  ['wide', '223', { planes: 1, wings: 2, lavatories: 3 }],
  ['wide', 'E90', { planes: 1, wings: 2, lavatories: 2 }],
  ['narrow', '223', { planes: 0, wings: 0, lavatories: 0 }],
])('draws the seats once on a %s screen, with as much of the plane as fits around them', async (width, equipmentType, around) => {
  // Has to come before the component is created, because its fields set up their media queries
  // then. Each query gets the same answer, so the exact widths aren't tested.
  vi.stubGlobal('matchMedia', () => ({ matches: width === 'wide', addEventListener: vi.fn(), removeEventListener: vi.fn() }));
  const data = aSeatMap({ rows: [{ count: 3, columns: [1, 3, 7, 9] }], wings: [1, 3] });
  const fixture = TestBed.createComponent(CabinView, {
    bindings: [inputBinding('data', () => data), inputBinding('equipmentType', () => equipmentType)],
  });
  await fixture.whenStable();
  const count = (selector: string) => (fixture.nativeElement as HTMLElement).querySelectorAll(selector).length;
  // Three rows of four seats make 12. If the drawing and the plain card both existed, there would
  // be 24.
  expect(count('[role=checkbox]')).toBe(12);
  expect({
    planes: count('shared-plane-body'),
    wings: count('.wing :is(shared-left-wing, shared-right-wing)'),
    lavatories: count('shared-lavatory'),
  }).toEqual(around);
});
