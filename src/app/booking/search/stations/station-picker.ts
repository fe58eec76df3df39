import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { ControlValueAccessor } from '@angular/forms';
import { finalize } from 'rxjs';
import { PREFERS_REDUCED_MOTION } from '../../../core/config/prefers-reduced-motion';
import type { Station } from '../../../core/model/resources';
import { StoreService } from '../../../core/state/store-service';
import { PrimaryResourcesService } from '../../../core/stations/primary-resources-service';
import { filterStations, sortStations } from '../../../core/stations/station-helper';
import { PlatformService } from '../../../platform/device/platform-service';
import { afterPaint } from '../../../ui/after-paint';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Spinner } from '../../../ui/buttons/spinner';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { XMarkIcon } from '../../../ui/icons/x-mark-icon';
import { inSlices } from '../../../ui/in-slices';
import { closeOnBack } from '../../../ui/modal/close-on-back';
import { hasMoved } from '../../../ui/select/has-moved';
import { ClickoutDirective } from '../clickout-directive';
import { preferredOrigin } from './preferred-origin';

/** The chosen station, or null after clearing. */
export interface StationChoice {
  station: Station | null;
  /** Whether the picker chose the member's preferred station by itself. */
  autoAdvance: boolean;
}

/** How much of the list stays visible above the chosen station, to show that there is more. */
const ABOVE_CHOSEN_PIXELS = 24;

let pickers = 0;

/** Whether typing opens an on-screen keyboard. */
const isTouched = () => matchMedia('(pointer: coarse)').matches;

/** Asks for the origin or destination, in a text box that finds stations by city, code or state. */
@Component({
  selector: 'shared-flight-search-station-selection',
  imports: [ButtonsTextLink, ClickoutDirective, PlaneComponent, Spinner, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.open]': 'isOpen()' },
  templateUrl: './station-picker.html',
  styleUrl: './station-picker.css',
})
export class StationPicker implements ControlValueAccessor {
  private readonly store = inject(StoreService);
  private readonly primaryResources = inject(PrimaryResourcesService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly platform = inject(PlatformService).isMobile() ? 'mobile' : 'desktop';
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  /** The stations on offer. The default is all of them. */
  readonly stations = input<readonly Station[]>();
  readonly isOrigin = input(false, { transform: booleanAttribute });
  readonly selected = input<Station | null>();
  /** The station chosen at the other end of the trip. */
  readonly otherStation = input<Station | null>();
  /** Distinguishes the pickers of two forms on one screen. */
  readonly instanceId = input('');

  readonly selectStationEmit = output<StationChoice>();

  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  private readonly resources = toSignal(this.store.primaryResourcesNullable$);
  private readonly user = toSignal(this.store.userNullable$);
  protected readonly selectedStation = linkedSignal(() => this.selected() ?? null);
  protected readonly text = computed(() => this.selectedStation()?.locationDetails.cityName ?? '');
  protected readonly isEditing = signal(false);
  protected readonly isOpen = signal(false);
  protected readonly loading = signal(false);
  private readonly typed = signal('');

  /** The stations that match the typed text, best match first; undefined until the stations are loaded. */
  protected readonly offered = computed(() => {
    const stations = this.stations() ?? this.resources()?.stations.values;
    return stations && sortStations([...stations.filter((station) => filterStations(this.typed(), station))], this.typed());
  });
  protected readonly drawn = inSlices(
    computed(() => (this.isOpen() ? (this.offered() ?? []) : [])),
    6,
  );
  private readonly isListDrawn = computed(() => !!this.drawn().length && this.drawn().length === this.offered()?.length);
  /** The station that the traveller has moved to with the mouse or the arrow keys. */
  private readonly pointedAt = signal<Station | undefined>(undefined);
  /** The highlighted station, which Enter and Tab choose. It is always one on offer; none until the traveller types or moves to one. */
  protected readonly active = computed(() => {
    const offered = this.offered() ?? [];
    return offered.find((station) => station === this.pointedAt()) ?? (this.typed() ? offered[0] : undefined);
  });
  /** Whether the typed text means a city that we serve, only not from the chosen origin. */
  protected readonly isServedElsewhere = computed(
    () =>
      !this.isOrigin() &&
      !!this.otherStation() &&
      !!this.resources()?.stations.values.some((station) => filterStations(this.typed(), station)),
  );

  protected readonly listId = `station-list-${pickers++}`;
  /** Starts with the visible label, so that voice control can find the field by it. */
  protected readonly label = computed(() => (this.isOrigin() ? 'From, select origin airport' : 'To, select destination airport'));
  protected readonly boxId = computed(() =>
    [this.isOrigin() ? 'origin' : 'destination', 'selected-station', this.platform, this.instanceId()].filter(Boolean).join('-'),
  );

  private reportChange: (station: Station | null) => void = () => {};
  private reportTouch = () => {};

  constructor() {
    closeOnBack(this.isOpen, () => this.leave());
    afterRenderEffect(() => {
      if (this.isListDrawn()) untracked(() => !this.typed() && this.reveal(this.selectedStation()));
    });
    effect(() => {
      const [user, resources] = [this.user(), this.resources()];
      untracked(() => {
        if (!this.isOrigin() || this.selectedStation()) return;
        const preferred = preferredOrigin(user, resources, this.otherStation());
        if (preferred && this.stations()?.includes(preferred) !== false) this.selectStation(preferred, true);
      });
    });
  }

  writeValue(station: Station | null) {
    this.selectedStation.set(station);
  }

  registerOnChange(report: (station: Station | null) => void) {
    this.reportChange = report;
  }

  registerOnTouched(report: () => void) {
    this.reportTouch = report;
  }

  /** Lets the traveller start typing. A page also calls this when they press next to the picker. */
  focusInput() {
    this.box().nativeElement.focus();
    this.open();
  }

  selectStation(station: Station | null, autoAdvance = false) {
    this.selectedStation.set(station);
    this.selectStationEmit.emit({ station, autoAdvance });
    this.reportChange(station);
  }

  protected startEditing() {
    this.isEditing.set(true);
    if (!this.selectedStation()) this.open();
  }

  protected open() {
    this.isEditing.set(true);
    this.isOpen.set(true);
    // Typing replaces the city.
    if (!this.typed()) this.box().nativeElement.select();
    if (!this.offered() && !this.loading()) this.loadStations();
    // A phone's keyboard covers the lower half of the screen.
    if (isTouched()) afterPaint(() => this.host.scrollIntoView({ block: 'start', behavior: this.behavior }));
  }

  protected search(text: string) {
    this.typed.set(text);
    this.pointedAt.set(undefined);
    this.isOpen.set(true);
    // The best matches come first.
    this.scrollList(0);
  }

  protected point(event: MouseEvent, station: Station) {
    if (hasMoved(event)) this.pointedAt.set(station);
  }

  protected choose(station: Station) {
    this.selectStation(station);
    this.close();
    // Closes the on-screen keyboard.
    if (!isTouched()) return;
    this.box().nativeElement.blur();
    this.leave();
  }

  protected clear() {
    this.selectStation(null);
    this.close();
    this.focusInput();
  }

  protected leave() {
    if (!this.isEditing()) return;
    this.close();
    this.isEditing.set(false);
    this.reportTouch();
  }

  protected handleKey(event: KeyboardEvent) {
    const active = this.isOpen() ? this.active() : undefined;
    switch (event.key) {
      case 'ArrowDown':
      case 'ArrowUp':
        event.preventDefault();
        if (this.isOpen()) this.move(event.key === 'ArrowDown' ? 1 : -1);
        else this.open();
        break;
      case 'Enter':
        event.preventDefault();
        if (active) this.choose(active);
        else this.open();
        break;
      case 'Tab':
        if (active) this.choose(active);
        break;
      case 'Backspace':
        // The clear button can't be reached with the keyboard.
        if (this.selectedStation() && !this.box().nativeElement.value) this.clear();
        break;
      case 'Escape':
        if (!this.isOpen()) return;
        event.preventDefault();
        this.close();
    }
  }

  protected optionId({ stationCode }: Station) {
    return `${this.listId}-${stationCode}`;
  }

  protected loadStations() {
    this.loading.set(true);
    this.primaryResources
      .getPrimaryResources()
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      // The list shows the error itself.
      .subscribe({ error: () => undefined });
  }

  private move(step: number) {
    const stations = this.offered() ?? [];
    const active = this.active() ?? this.selectedStation();
    const at = stations.findIndex(({ stationCode }) => stationCode === active?.stationCode);
    const next = stations.at(at < 0 && step < 0 ? -1 : (at + step) % stations.length);
    if (!next) return;
    this.pointedAt.set(next);
    this.reveal(next);
  }

  private reveal(station: Station | null) {
    const option = station && document.getElementById(this.optionId(station));
    if (!option) return;
    // Scrolling to the option would also stop the page, which moves the field to the top. The keyboard may cover the lower part of the list.
    if (isTouched()) this.scrollList(option.offsetTop - ABOVE_CHOSEN_PIXELS);
    else option.scrollIntoView({ block: 'nearest' });
  }

  private scrollList(top: number) {
    const list = this.list()?.nativeElement;
    if (list) list.scrollTop = top;
  }

  private close() {
    this.isOpen.set(false);
    this.typed.set('');
    this.pointedAt.set(undefined);
    this.box().nativeElement.value = this.text();
  }
}
