import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { LngLatBoundsLike, Map as MapView } from 'maplibre-gl';
import { MAP_TILES_URL } from '../../core/config/config-tokens';
import { formatLatitudeToFloat, formatLongitudeToFloat } from '../../core/model/coordinates';
import type { StationInformation } from '../../core/model/resources';
import type { FlightPosition } from './flight-position';
import type { LngLat } from './great-circle';
import { alongGreatCircles } from './great-circle';
import { labelSides } from './label-sides';
import { MAP_LIBRARY } from './map-library';
import { planeMark, stationMark } from './map-marks';

/** On a page of its own the way back and the figures lie over it. */
const AROUND_CONTROLS = { top: 110, right: 50, bottom: 190, left: 50 };

/** Where the style can't be had, as on board, the lines stand on a plain sea. */
const PLAIN_STYLE = {
  version: 8 as const,
  sources: {},
  layers: [{ id: 'sea', type: 'background' as const, paint: { 'background-color': '#d3e5f7' } }],
};

/** One flight on a map: its stations, its planned and its flown way, and the plane where it was last reported. Later inputs aren't drawn. */
@Component({
  selector: 'shared-flight-map',
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'relative block size-full', '[class.flight-map-page]': 'fillsPage()', '[attr.data-state]': 'state()' },
  template: `
    <div #box class="size-full"></div>
    @if (state() === 'impossible') {
      <p class="absolute inset-0 grid place-items-center bg-tint p-6 text-center text-sm">The map can't be shown here.</p>
    }
  `,
  styleUrl: './flight-map.css',
})
export class FlightMap {
  private readonly load = inject(MAP_LIBRARY);
  private readonly tiles = inject(MAP_TILES_URL);

  /** In the order of the route. */
  readonly stations = input.required<readonly StationInformation[]>();
  /** The oldest first. */
  readonly flightPositions = input<readonly FlightPosition[]>([]);
  readonly plannedRoute = input<readonly LngLat[]>([]);
  /** For a page that names the sources itself. */
  readonly hideAttribution = input(false, { transform: booleanAttribute });
  readonly detailedLabels = input(true, { transform: booleanAttribute });
  /** Nothing else on the page wants to be scrolled: one finger moves the map. */
  readonly fillsPage = input(false, { transform: booleanAttribute });

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  protected readonly state = signal<'' | 'drawn' | 'impossible'>('');
  private isShown = false;
  private map?: MapView;

  constructor() {
    // A browser draws few maps at once, and a left page is kept. Without a size its map goes, and it comes back with the page.
    const watch = new ResizeObserver(([entry]) => (entry?.contentRect.width ? void this.draw() : this.free()));
    afterNextRender(() => watch.observe(this.box().nativeElement));
    inject(DestroyRef).onDestroy(() => {
      watch.disconnect();
      this.free();
    });
  }

  private free() {
    this.isShown = false;
    this.map?.remove();
    this.map = undefined;
    this.state.set('');
  }

  private async draw() {
    if (this.isShown) return;
    this.isShown = true;
    try {
      const library = await this.load();
      // The page may have been left, and even shown again, meanwhile.
      if (this.isShown && !this.map) this.create(library);
    } catch {
      // No script, or a device that can't draw one.
      this.state.set('impossible');
    }
  }

  private create({ Map: NewMap, Marker, setWorkerUrl }: Awaited<ReturnType<typeof this.load>>) {
    const places = this.stations().map(placeOf);
    const [southWest, northEast] = boundsOf(places);
    setWorkerUrl(new URL('media/maplibre-gl-worker.mjs', document.baseURI).href);
    const map = new NewMap({
      container: this.box().nativeElement,
      style: `${this.tiles}/styles/bright`,
      bounds: [southWest, northEast] as LngLatBoundsLike,
      fitBoundsOptions: { padding: this.fillsPage() ? AROUND_CONTROLS : 50 },
      attributionControl: this.hideAttribution() ? false : { compact: false },
      cooperativeGestures: !this.fillsPage(),
    });
    this.map = map;
    const standIn = () => map.setStyle(PLAIN_STYLE);
    // Without a listener each lost tile is an error in the console.
    map.once('error', standIn).on('error', () => {});
    map.once('style.load', () => {
      map.off('error', standIn);
      this.drawFlight(map, [(southWest[0] + northEast[0]) / 2, (southWest[1] + northEast[1]) / 2], Marker);
      map.once('idle', () => this.state.set('drawn'));
    });
    this.stations().forEach(({ iataStationCode }, i) => {
      const neighbours = [places[i - 1], places[i + 1]].filter((place) => !!place);
      new Marker({ element: stationMark(iataStationCode, labelSides(places[i]!, neighbours)) }).setLngLat([...places[i]!]).addTo(map);
    });
  }

  private drawFlight(map: MapView, middle: LngLat, Marker: Awaited<ReturnType<typeof this.load>>['Marker']) {
    const positions = this.flightPositions();
    addLine(map, 'planned', this.plannedRoute(), { 'line-color': '#888', 'line-width': 4, 'line-dasharray': [1, 2] });
    addLine(
      map,
      'actual',
      positions.map(({ lon, lat }) => [lon, lat]),
      { 'line-color': '#1F74DF', 'line-width': 4 },
    );
    const last = positions.at(-1);
    if (!last?.recordedAt) return;
    new Marker({ element: planeMark(last, middle, this.detailedLabels()) }).setLngLat([last.lon, last.lat]).addTo(map);
  }
}

const placeOf = ({ coordinates }: StationInformation): LngLat => [
  formatLongitudeToFloat(coordinates?.longitude),
  formatLatitudeToFloat(coordinates?.latitude),
];

/** South-west and north-east corner; of the whole world without a place. */
function boundsOf(places: readonly LngLat[]): [LngLat, LngLat] {
  if (!places.length) return [[-180, -90], [180, 90]]; // prettier-ignore
  const [longitudes, latitudes] = [places.map(([longitude]) => longitude), places.map(([, latitude]) => latitude)];
  return [[Math.min(...longitudes), Math.min(...latitudes)], [Math.max(...longitudes), Math.max(...latitudes)]]; // prettier-ignore
}

function addLine(map: MapView, name: string, points: readonly LngLat[], paint: object) {
  const coordinates = alongGreatCircles(points).map((point) => [...point]);
  map.addSource(name, { type: 'geojson', data: { type: 'Feature', properties: {}, geometry: { type: 'LineString', coordinates } } });
  map.addLayer({ id: name, type: 'line', source: name, layout: { 'line-join': 'round', 'line-cap': 'round' }, paint });
}
