import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  effect,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { Chevron } from '../icons/chevron';
import { CustomSlide } from './custom-slide';
import { slidesInView } from './slides-in-view';

/** A carousel that uses the browser's own scrolling and shows one slide at a time. */
@Component({
  selector: 'shared-custom-slides',
  imports: [Chevron],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './custom-slides.html',
})
export class CustomSlides {
  readonly indicator = input(true, { transform: booleanAttribute });
  /** Lets the traveller swipe. Otherwise only the methods below move the slides. */
  readonly interactable = input(true, { transform: booleanAttribute });
  /** Makes the carousel only as high as the slides in view. */
  readonly adjustHeight = input(true, { transform: booleanAttribute });
  readonly whiteDots = input(false, { transform: booleanAttribute });
  readonly showNavigation = input(false, { transform: booleanAttribute });
  readonly ariaLabels = input({ all: 'Slides', next: 'Next slide', previous: 'Previous slide' });
  readonly containerClasses = input<readonly string[]>([]);

  protected readonly slides = contentChildren(CustomSlide);
  private readonly container = viewChild<ElementRef<HTMLElement>>('container');

  private readonly inView = signal(slidesInView(0));
  /** The slide that an arrow was to lead to. */
  private readonly wanted = signal<number | null>(null);
  /** Tells screen readers which slide is shown now. Waits until it is in view, so that the same slide is announced again the next time. */
  protected readonly announcement = computed(() => {
    const index = this.focusedSlideIndex;
    if (index !== this.wanted()) return '';
    return [this.slides()[index]?.label(), `${index + 1} of ${this.slides().length}`].filter(Boolean).join(', ');
  });

  constructor() {
    effect(() => {
      const { visible } = this.inView();
      this.slides().forEach((slide, index) => slide.setDisplay(!this.adjustHeight() || visible.includes(index)));
    });
  }

  get focusedSlideIndex() {
    return this.inView().focused;
  }

  get visibleSlides(): readonly number[] {
    return this.inView().visible;
  }

  previous() {
    this.move(-1);
  }

  next() {
    this.move(1);
  }

  /** Jumps to a slide, or to the first or last one if the number is out of range. */
  scrollToSlide(wanted: number) {
    const container = this.container()?.nativeElement;
    if (!container) return;
    const index = Math.max(0, Math.min(wanted, this.slides().length - 1));
    container.style.scrollBehavior = 'auto';
    container.scrollLeft = index * container.clientWidth;
    container.style.scrollBehavior = '';
    this.inView.update(({ visible }) => ({ visible, focused: index }));
  }

  protected pressArrow(container: HTMLElement, step: number) {
    const slide = this.focusedSlideIndex + step;
    // The pressed arrow disappears at the first and the last slide, and the focus would be lost.
    if (slide === 0 || slide === this.slides().length - 1) container.focus({ preventScroll: true });
    this.wanted.set(slide);
    this.move(step);
  }

  protected readPosition({ scrollLeft, clientWidth }: HTMLElement) {
    const inView = slidesInView(scrollLeft / (clientWidth || 1));
    // There are many scroll events a second, so the signal is set only when something has changed.
    if (String([inView.focused, inView.visible]) !== String([this.focusedSlideIndex, this.visibleSlides])) this.inView.set(inView);
  }

  private move(step: number) {
    const container = this.container()?.nativeElement;
    if (!container) return;
    // Shows the slide's content before it comes into view, so that it doesn't arrive empty.
    this.slides()[this.focusedSlideIndex + step]?.setDisplay(true);
    container.scrollLeft += step * container.clientWidth;
  }
}
