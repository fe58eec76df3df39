/*
 * Renders the figures with a given set of inputs, reads them in standard units, switches to metric
 * through the real select and reads them again. The pipe is also tested alone, for pairs of units
 * that the component doesn't ask for.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { chooseOption } from '../../../testing/choose-option';
import { FlightStats } from './flight-stats';
import { MetricPipe } from './metric-pipe';

async function show(record: Record<string, unknown>) {
  // Inputs that the record leaves out stay unbound and keep their defaults. That separates an
  // unknown altitude, shown as nothing, from null, shown as below 10,000 ft.
  const bindings = Object.entries(record).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(FlightStats, { bindings });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const read = () => [...page.querySelectorAll('dd')].map(({ textContent }) => textContent.trim());
  const standard = read();
  await chooseOption(fixture, page.querySelector('button')!, 'Metric');
  return [standard, read()];
}

// In the first row 500 mph × 1.609 = 804.5, which rounds to 805 kph. An altitude of 9999 is raised
// to 10,000 and gets the sign, and 10,000 / 3.281 gives 3,048 m.
it.each([
  [{ altitude: 35_629, speed: 500, distanceToGo: 290 }, ['35,629 ft', '500 mph', '290 mi'], ['10,859 m', '805 kph', '467 km']],
  [{ altitude: 10_000, speed: 0, distanceToGo: 0 }, ['10,000 ft', 'N/A', 'N/A'], ['3,048 m', 'N/A', 'N/A']],
  [{ altitude: 9999 }, ['<10,000 ft', 'N/A', 'N/A'], ['<3,048 m', 'N/A', 'N/A']],
  [{ altitude: null }, ['<10,000 ft', 'N/A', 'N/A'], ['<3,048 m', 'N/A', 'N/A']],
  [{ altitude: 35_000, hasWheelWeight: true }, ['Ground', 'N/A', 'N/A'], ['Ground', 'N/A', 'N/A']],
  [{}, ['', 'N/A', 'N/A'], ['', 'N/A', 'N/A']],
])('shows %j in both systems of units', async (record, standard, metric) => {
  expect(await show(record)).toEqual([standard, metric]);
});

it('only converts what it knows', () => {
  const pipe = new MetricPipe();
  expect(pipe.transform(3, 'distance', 'in', 'cm')).toBe('7.62 cm');
  expect(pipe.transform(3, 'distance', 'km', 'mi')).toBe('Unsupported Conversion');
  expect(pipe.transform(3, 'weight', 'lb', 'kg')).toBe('');
});
