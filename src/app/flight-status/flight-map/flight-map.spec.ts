/*
 * Tests the flight map in two parts. The first calls the helpers for the route line, the label
 * sides and the plane's texts directly with numbers. The second mounts the component with a fake
 * map library and a fake size observer, so a test decides when the map becomes visible and when
 * its style has loaded. The fakes record living maps, layers and marks in shared variables, which
 * the setup function clears each time.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MAP_TILES_URL } from '../../core/config/config-tokens';
import { FlightMap } from './flight-map';
import type { FlightPosition } from './flight-position';
import type { LngLat } from './great-circle';
import { alongGreatCircles } from './great-circle';
import { labelSides } from './label-sides';
import { MAP_LIBRARY } from './map-library';
import { planeTexts } from './map-marks';

/**
 * Degrees of longitude in one kilometre, about 0.009. This holds only along the equator, where the
 * routes below lie.
 */
const KILOMETRE = 360 / 40_030;

// Even a route of no length must give two finite points, although dividing by its length would
// give NaN.
it.each([
  [2.5, 3],
  [0.4, 2],
  [0, 2],
])('draws a route of %d km with %d points', (kilometres, points) => {
  const line = alongGreatCircles([
    [-100, 0],
    [-100 + kilometres * KILOMETRE, 0],
  ]);
  expect(line).toHaveLength(points);
  expect(line.flat().every(Number.isFinite)).toBe(true);
});

it('curves a route between two places on the same latitude to the north', () => {
  const line = alongGreatCircles([
    [-120, 40],
    [-70, 40],
  ]);
  // The middle lies halfway between -120 and -70, at -95. A line that kept to the parallel would
  // stay at latitude 40, while the great circle rises to about 42.8 there.
  const [longitude, latitude] = line[Math.round(line.length / 2)]!;
  expect(longitude).toBeCloseTo(-95, 0);
  expect(latitude).toBeCloseTo(42.8, 1);
  expect(alongGreatCircles([[-120, 40]])).toEqual([]);
});

// The expected sides name where the neighbour lies: seen from [-120, 30], the place [-110, 35] is
// up and to the right. In the last case 179 is the larger number, yet it lies two degrees west of
// -179, so the answer has to be left.
it.each<[string, LngLat, LngLat[], string]>([
  ['the start of a route to the north-east', [-120, 30], [[-110, 35]], 'top right'],
  ['the end of a route to the north-east', [-100, 40], [[-110, 35]], 'bottom left'],
  ['the end of a route to the south-east', [-100, 30], [[-110, 35]], 'top left'],
  ['the end of a route to the north-west', [-120, 40], [[-110, 35]], 'bottom right'],
  ['the eastern station across the date line', [-179, 40], [[179, 35]], 'bottom left'],
])('keeps the label of %s off the line', (_, place, neighbours, sides) => {
  expect(labelSides(place, neighbours).join(' ')).toBe(sides);
});

// A report can lie slightly ahead of the local clock, and must not show a negative age.
it.each([
  [1, '1 minute ago'],
  [2, '2 minutes ago'],
  [-1, '1 minute ago'],
])('shows the age of a report that is %d minutes old', (minutes, age) => {
  const now = Date.parse('2024-05-01T10:00:00Z');
  const position = { alt: 35_000, gspeed: 450, recordedAt: new Date(now - minutes * 60_000).toISOString() } as FlightPosition;
  expect(planeTexts(position, now)).toEqual(['35000FT', '517MPH', 'last updated:', age]);
});

describe('on the page', () => {
  /** Replaces the library, which draws nothing here. */
  class FakeMap {
    /**
     * Goes up with each new map and down with each removal, so a map that is left behind or
     * removed twice shows in the count.
     */
    static living = 0;
    readonly layers: string[] = [];
    readonly handlers = new Map<string, () => void>();
    constructor(readonly options: { container: HTMLElement }) {
      FakeMap.living++;
      maps.push(this);
    }
    /**
     * Only stores the handler, one per event. Nothing fires by itself, so a test has to call the
     * handler. Returning the map keeps chained calls working.
     */
    once = (event: string, handler: () => void) => {
      this.handlers.set(event, handler);
      return this;
    };
    on = () => this;
    off = () => this;
    setStyle = vi.fn();
    addSource = () => this;
    getSource = () => ({ setData: vi.fn() });
    addLayer = ({ id }: { id: string }) => this.layers.push(id);
    remove = () => FakeMap.living--;
  }
  class FakeMarker {
    private readonly text: string;
    constructor({ element }: { element: HTMLElement }) {
      this.text = element.textContent;
      marks.push(this.text);
    }
    setLngLat = () => this;
    addTo = () => this;
    /**
     * Marks are told apart by their text alone, so two with equal text would disappear together.
     */
    remove = () => (marks = marks.filter((text) => text !== this.text));
  }
  let maps: FakeMap[] = [];
  let marks: string[] = [];

  // All stations share one position, so only their codes distinguish them.
  const station = (iataStationCode: string) => ({ iataStationCode, coordinates: { latitude: '400000N', longitude: '1000000W' } });
  // Has no `recordedAt`, which the map takes as a plane on the ground. Cases that need the plane
  // add it.
  const position = { lat: 40, lon: -90, alt: 35_000, gspeed: 450, track: 0, vspeed: 0 };

  async function show(flightPositions: FlightPosition[]) {
    [maps, marks, FakeMap.living] = [[], [], 0];
    let resize: (width: number) => void = () => undefined;
    class SizeWatch {
      constructor(changed: (entries: { contentRect: { width: number } }[]) => void) {
        resize = (width) => changed([{ contentRect: { width } }]);
      }
      observe = () => undefined;
      disconnect = () => undefined;
    }
    // Has to be in place before the component is created, because its constructor makes the
    // observer.
    vi.stubGlobal('ResizeObserver', SizeWatch);
    const library = { Map: FakeMap, Marker: FakeMarker, setWorkerUrl: vi.fn() };
    const load = vi.fn(() => Promise.resolve(library));
    TestBed.configureTestingModule({
      providers: [
        { provide: MAP_LIBRARY, useValue: load },
        { provide: MAP_TILES_URL, useValue: '/tiles' },
      ],
    });
    const stations = [station('SEA'), station('BOS')];
    // A signal, unlike the fixed stations, so a test can send new positions to the mounted map.
    const positions = signal(flightPositions);
    const fixture = TestBed.createComponent(FlightMap, {
      bindings: [inputBinding('stations', () => stations), inputBinding('flightPositions', positions)],
    });
    await fixture.whenStable();
    return { fixture, load, positions, resize: (width: number) => resize(width) };
  }

  it('loads its library only when it is visible, and removes the map when the page is left', async () => {
    const { fixture, load, resize } = await show([]);
    resize(0);
    expect(load).not.toHaveBeenCalled();
    resize(390);
    await vi.waitFor(() => expect(FakeMap.living).toBe(1));
    // Losing the width removes the map within the callback, so the count is checked at once.
    // Drawing waits for the library, which is why the other checks poll.
    resize(0);
    expect(FakeMap.living).toBe(0);
    resize(390);
    await vi.waitFor(() => expect(FakeMap.living).toBe(1));
    fixture.destroy();
    expect(FakeMap.living).toBe(0);
  });

  it.each([
    ['draws the plane where it was last reported', [{ ...position, recordedAt: new Date().toISOString() }], 3],
    ['draws no plane on the ground', [position], 2],
  ])('%s', async (_, positions, count) => {
    const { resize } = await show(positions);
    resize(390);
    await vi.waitFor(() => expect(maps).toHaveLength(1));
    // The lines and the plane are drawn only when the style has loaded, so the test plays that
    // event.
    maps[0]!.handlers.get('style.load')!();
    // The order counts: a later layer is drawn over an earlier one, so the flown route covers the
    // planned one.
    expect(maps[0]!.layers).toEqual(['planned', 'actual']);
    expect(marks).toHaveLength(count);
    expect(marks.slice(0, 2)).toEqual(['SEA', 'BOS']);
  });

  it('moves the plane, and removes it after the landing', async () => {
    const { fixture, positions, resize } = await show([{ ...position, recordedAt: new Date().toISOString() }]);
    resize(390);
    await vi.waitFor(() => expect(maps).toHaveLength(1));
    maps[0]!.handlers.get('style.load')!();
    // The new altitude changes the label, which shows below that the old mark was replaced and not
    // joined by a second one.
    positions.set([{ ...position, alt: 12_000, recordedAt: new Date().toISOString() }]);
    await fixture.whenStable();
    expect(marks).toEqual(['SEA', 'BOS', expect.stringContaining('12000FT')]);
    // The latest position has no report time now, so the plane goes while the stations stay.
    positions.set([position]);
    await fixture.whenStable();
    expect(marks).toEqual(['SEA', 'BOS']);
  });
});
