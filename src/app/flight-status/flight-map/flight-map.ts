import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { GeoJSONSource, LngLatBoundsLike, Map as MapView, Marker as MapMarker } from 'maplibre-gl';
import { MAP_TILES_URL } from '../../core/config/config-tokens';
import { formatLatitudeToFloat, formatLongitudeToFloat } from '../../core/model/coordinates';
import type { StationInformation } from '../../core/model/resources';
import type { FlightPosition } from './flight-position';
import type { LngLat } from './great-circle';
import { alongGreatCircles } from './great-circle';
import { labelSides } from './label-sides';
import { MAP_LIBRARY } from './map-library';
import { planeMark, stationMark } from './map-marks';

/** On a page of its own, the map lies under the back button and the figures. */
const AROUND_CONTROLS = { top: 110, right: 50, bottom: 190, left: 50 };

/** If the style can't be loaded, as on board, the lines are drawn on a plain sea. */
const PLAIN_STYLE = {
  version: 8 as const,
  sources: {},
  layers: [{ id: 'sea', type: 'background' as const, paint: { 'background-color': '#d3e5f7' } }],
};

const NOT_YET = () => undefined;

/**
 * Shows one flight on a map: its stations, its planned and flown routes, and the last reported position of the plane. New positions redraw
 * the plane, and so does the same list passed again, because the label says how old the report is.
 */
@Component({
  selector: 'shared-flight-map',
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'relative block size-full bg-tint', '[class.flight-map-page]': 'fillsPage()', '[attr.data-state]': 'state()' },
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
  /** For a page that shows the map's attribution itself. */
  readonly hideAttribution = input(false, { transform: booleanAttribute });
  readonly detailedLabels = input(true, { transform: booleanAttribute });
  /** Whether the map fills the page. One finger moves it then, because nothing else needs to scroll. */
  readonly fillsPage = input(false, { transform: booleanAttribute });

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  protected readonly state = signal<'' | 'drawn' | 'impossible'>('');
  private isShown = false;
  private map?: MapView;
  /** Does nothing until the map is ready. */
  private drawPlane: (positions: readonly FlightPosition[]) => void = NOT_YET;

  constructor() {
    effect(() => this.drawPlane(this.flightPositions()));
    // A browser can draw only a few maps at once, and the outlet keeps left pages alive. So the map is removed when it loses its size, and
    // drawn again when the page comes back.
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
    this.drawPlane = NOT_YET;
    this.state.set('');
  }

  private async draw() {
    if (this.isShown) return;
    this.isShown = true;
    try {
      const library = await this.load();
      // The traveller may have left the page in the meantime, and even come back.
      if (this.isShown && !this.map) this.create(library);
    } catch {
      // The script didn't load, or the device can't draw a map.
      this.state.set('impossible');
    }
  }

  private create({ Map: NewMap, Marker, setWorkerUrl }: Awaited<ReturnType<typeof this.load>>) {
    const places = this.stations().map(placeOf);
    const [southWest, northEast] = boundsOf(places);
    setWorkerUrl(new URL('flight-map-worker.js', document.baseURI).href);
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
    // Without a listener, each missing tile logs an error to the console.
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
    addLine(map, 'planned', this.plannedRoute(), { 'line-color': '#888', 'line-width': 4, 'line-dasharray': [1, 2] });
    addLine(map, 'actual', [], { 'line-color': '#1F74DF', 'line-width': 4 });
    let plane: MapMarker | undefined;
    this.drawPlane = (positions) => {
      void map.getSource<GeoJSONSource>('actual')?.setData(lineThrough(positions.map(({ lon, lat }) => [lon, lat])));
      plane?.remove();
      const last = positions.at(-1);
      if (!last?.recordedAt) return;
      plane = new Marker({ element: planeMark(last, middle, this.detailedLabels()) }).setLngLat([last.lon, last.lat]).addTo(map);
    };
    this.drawPlane(this.flightPositions());
  }
}

const placeOf = ({ coordinates }: StationInformation): LngLat => [
  formatLongitudeToFloat(coordinates?.longitude),
  formatLatitudeToFloat(coordinates?.latitude),
];

/** The south-west and north-east corners of the places, or of the whole world if there are none. */
function boundsOf(places: readonly LngLat[]): [LngLat, LngLat] {
  if (!places.length) return [[-180, -90], [180, 90]]; // prettier-ignore
  const [longitudes, latitudes] = [places.map(([longitude]) => longitude), places.map(([, latitude]) => latitude)];
  return [[Math.min(...longitudes), Math.min(...latitudes)], [Math.max(...longitudes), Math.max(...latitudes)]]; // prettier-ignore
}

function addLine(map: MapView, name: string, points: readonly LngLat[], paint: object) {
  map.addSource(name, { type: 'geojson', data: lineThrough(points) });
  map.addLayer({ id: name, type: 'line', source: name, layout: { 'line-join': 'round', 'line-cap': 'round' }, paint });
}

function lineThrough(points: readonly LngLat[]) {
  const coordinates = alongGreatCircles(points).map((point) => [...point]);
  return { type: 'Feature' as const, properties: {}, geometry: { type: 'LineString' as const, coordinates } };
}
