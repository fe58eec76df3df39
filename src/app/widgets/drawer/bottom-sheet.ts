import type { AfterViewInit, Signal } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  numberAttribute,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { GestureDetail } from '@ionic/angular';
import { GestureController } from '@ionic/angular/gesture-controller';
import { ignoreSecondTap } from '../../ui/double-tap';
import { closeOnBack } from '../../ui/modal/close-on-back';
import { isOnTop } from '../../ui/modal/overlay-order';

/** In pixels per millisecond. A faster finger means "up" or "down", wherever it lets go. */
const SWIPE_VELOCITY_THRESHOLD = 0.5;

const isSameList = (a: readonly number[], b: readonly number[]) => a.length === b.length && a.every((stop, index) => stop === b[index]);

/** What the two drawers have in common: a panel that stops at fixed heights and moves between them by drag, key or code. */
@Directive({ host: { class: 'contents', '(document:keydown.escape)': 'closeByKey($event)' } })
export abstract class BottomSheet implements AfterViewInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly gestures = inject(GestureController);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  /** The heights at which the open panel can stop, in ascending order. The last one is the maximum height. */
  readonly stopPointsPixels = input<readonly number[]>([]);
  readonly minHeight = input(48, { transform: numberAttribute });
  /** The height of the area at the top of the panel where a drag can start. Its content can still be pressed. */
  readonly draggableAreaHeight = input(48, { transform: numberAttribute });
  readonly startingPosition = input('closed');
  /** Dims the page behind the open drawer and blocks touches on it. */
  readonly disableBackground = input(true, { transform: booleanAttribute });
  readonly backgroundColor = input<string>();
  readonly classes = input('');
  /** The drawer's name for screen readers while it covers the page. */
  readonly label = input('');

  readonly openDrawerEvent = output<number>();
  readonly closeDrawerEvent = output<number>();

  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  protected abstract readonly hasHandle: Signal<boolean>;
  protected readonly closed = signal(true);
  protected readonly dragging = signal(false);
  /** The wanted height. The panel itself stays between the minimum and the maximum height. */
  protected readonly height = linkedSignal(() => this.firstHeight());
  protected readonly stops = computed(() => this.stopPointsPixels(), { equal: isSameList });
  protected readonly maxHeight = computed(() => this.stops().at(-1));
  protected readonly isBlocking = computed(() => !this.closed() && this.disableBackground());
  private readonly isLow = computed(() => (this.height() ?? Infinity) <= this.minHeight());
  /** A panel that can't be seen shouldn't be reachable with the keyboard either. */
  protected readonly isGone = computed(() => this.isLow() && this.minHeight() <= 0);
  protected readonly isContentHidden = computed(() => this.isLow() && this.minHeight() <= this.draggableAreaHeight());

  private currentHeight = 0;
  private previousHeight = 0;
  private isSwiping = false;
  private isGrabbed = false;
  private wasDragged = false;
  private focusedBefore: Element | null = null;

  constructor() {
    let isFirst = true;
    effect(() => {
      this.stops();
      if (!isFirst) untracked(() => this.followStops());
      isFirst = false;
    });
    closeOnBack(this.isBlocking, () => this.closeDrawer());
  }

  /** If undefined, the content determines the height. */
  protected firstHeight(): number | undefined {
    return 0;
  }

  /** Moves the panel after the list of stops has changed. */
  protected abstract followStops(): void;

  ngAfterViewInit() {
    const el = this.panel().nativeElement;
    const gesture = this.gestures.create({
      el,
      gestureName: 'drawerMove',
      // Higher than the priority of the page's pull to refresh.
      gesturePriority: 40,
      direction: 'y',
      threshold: 5,
      canStart: (detail) => this.grab(detail),
      onStart: () => this.startDrag(),
      onMove: (detail) => this.drag(detail),
      onEnd: () => this.endDrag(),
    });
    gesture.enable();
    // Otherwise the content would scroll while the finger moves the panel.
    el.addEventListener('touchmove', (event) => this.isGrabbed && event.cancelable && event.preventDefault(), { passive: false });
    this.destroyRef.onDestroy(() => gesture.destroy());
  }

  /** Opens the drawer to the next higher stop, or moves it to the stop at `index`. */
  openDrawer(index = -1) {
    if (index < 0) this.openToNext();
    else this.openToSpecific(index);
  }

  /** Closes the drawer, or moves it to the stop at `index`. */
  closeDrawer(index = -1) {
    if (index >= 0) return this.openToSpecific(index);
    this.closed.set(true);
    this.settle(this.minHeight());
    this.giveFocusBack();
    this.closeDrawerEvent.emit(0);
  }

  openToNearest() {
    const distance = (stop: number) => Math.abs(stop - this.currentHeight);
    const [first = this.currentHeight, ...others] = this.stops();
    this.open(others.reduce((nearest, stop) => (distance(stop) < distance(nearest) ? stop : nearest), first));
  }

  openToNext() {
    this.open(this.stops().find((stop) => stop > this.currentHeight) ?? this.currentHeight);
  }

  protected openToSpecific(index: number) {
    const stop = this.stops()[index];
    if (!stop) return;
    this.height.set(stop);
    this.openDrawerEvent.emit(index);
  }

  /**
   * Moves the panel up to the next stop, or closes it if it is at the last one. Travellers who can't drag have no other way to see what is
   * below it.
   */
  protected pressHandle({ detail: byPointer }: MouseEvent) {
    // Letting go of a dragged panel with the mouse also clicks its handle.
    if (byPointer && this.wasDragged) return;
    if (!this.closed() && this.currentHeight === this.stops().at(-1)) this.closeDrawer();
    else this.openDrawer();
  }

  protected closeByKey(event: Event) {
    if (this.closed() || !isOnTop(this.host)) return;
    event.preventDefault();
    this.closeDrawer();
  }

  protected open(stop: number) {
    this.takeFocus();
    this.closed.set(false);
    this.settle(stop);
    this.openDrawerEvent.emit(this.stops().indexOf(stop));
  }

  private settle(height: number) {
    this.height.set(height);
    this.currentHeight = this.previousHeight = height;
  }

  private grab({ currentY }: GestureDetail) {
    this.wasDragged = false;
    this.isGrabbed = currentY - this.panel().nativeElement.getBoundingClientRect().top <= this.draggableAreaHeight();
    return this.isGrabbed;
  }

  private startDrag() {
    this.wasDragged = true;
    this.dragging.set(true);
    this.currentHeight = this.panel().nativeElement.offsetHeight;
  }

  private drag({ deltaY, velocityY }: GestureDetail) {
    this.isSwiping ||= Math.abs(velocityY) > SWIPE_VELOCITY_THRESHOLD;
    this.height.set(this.currentHeight - deltaY);
  }

  private endDrag() {
    this.dragging.set(false);
    const asked = this.height() ?? 0;
    this.currentHeight = Math.max(this.minHeight(), Math.min(asked, this.maxHeight() ?? Infinity));
    const wasSwiped = this.isSwiping;
    this.isSwiping = false;
    // A swipe up from the top stop asks for more than the maximum height. It must not close the drawer.
    if (wasSwiped ? asked <= this.previousHeight : this.currentHeight <= this.minHeight()) this.closeDrawer();
    else if (wasSwiped) this.openToNext();
    else this.openToNearest();
  }

  private takeFocus() {
    if (!this.closed() || !this.disableBackground()) return;
    ignoreSecondTap(this.host);
    this.focusedBefore = document.activeElement;
    // The panel can't take the focus until it has opened.
    afterNextRender(() => this.panel().nativeElement.focus({ preventScroll: true }), { injector: this.injector });
  }

  private giveFocusBack() {
    const { activeElement, body } = document;
    const isOurs = activeElement === body || this.host.contains(activeElement);
    if (isOurs && this.focusedBefore instanceof HTMLElement) this.focusedBefore.focus({ preventScroll: true });
    this.focusedBefore = null;
  }
}
