import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  Injector,
  input,
  numberAttribute,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Spinner } from '../buttons/spinner';
import { Chevron } from '../icons/chevron';

/**
 * A row of cards to swipe through. What is marked `header-cta` stands above it, each card is marked `carousel-cards` and has the class
 * `snap-center`.
 */
@Component({
  selector: 'shared-mobile-carousel',
  imports: [Chevron, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block',
    '[class.hidden]': 'hideCarousel()',
    '(window:resize)': 'windowResized.emit()',
    '(pointerenter)': 'readPosition()',
  },
  templateUrl: './mobile-carousel.html',
})
export class MobileCarousel {
  /** In pixels, as the gap is. */
  readonly cardWidth = input(0, { transform: numberAttribute });
  readonly gapWidth = input(0, { transform: numberAttribute });
  /** The card to open on; -1 for none. */
  readonly initialCardIndex = input<number>();
  /** The first scroll waits until the page is ready. */
  readonly parentPageLoading = input(true, { transform: booleanAttribute });
  readonly disableScroll = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly hideCarousel = input(false, { transform: booleanAttribute });

  readonly windowResized = output();

  protected readonly sides = ['left', 'right'] as const;
  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private hasOpened = false;

  /** Whether there are cards to the left and to the right of those in view. */
  protected readonly hidden = signal({ left: false, right: false });

  constructor() {
    afterRenderEffect(() => {
      const index = this.initialCardIndex() ?? 0;
      if (!this.strip() || index === -1 || this.parentPageLoading() || this.hasOpened) return;
      this.hasOpened = true;
      // At once: a smooth move that is cut short would leave the card out of sight, where a locked row keeps it.
      this.whenLaidOut(() => this.scroll(index, 'instant'));
    });
  }

  /** Once what has just changed is drawn: a chosen card may have grown, and the row may have been locked. */
  scrollToCard(index: number) {
    afterNextRender(() => this.scroll(index), { injector: this.injector });
  }

  protected readPosition() {
    const strip = this.strip()?.nativeElement;
    if (!strip) return;
    const left = strip.scrollLeft > 1;
    const right = strip.scrollLeft + strip.clientWidth < strip.scrollWidth - 1;
    // Many events a second: only a change may cost anything.
    if (left !== this.hidden().left || right !== this.hidden().right) this.hidden.set({ left, right });
  }

  /** For the keyboard: of a card that only peeks in the browser would show a little more, and the row would snap back. */
  protected showFocused({ target }: Event) {
    if (this.disableScroll() || !(target as Element).matches(':focus-visible')) return;
    const cards = [...(this.strip()?.nativeElement.children ?? [])];
    this.scroll(
      cards.findIndex((card) => card.contains(target as Element)),
      'instant',
    );
  }

  /** As many cards on as fit into the row. */
  protected turn(direction: 1 | -1) {
    const strip = this.strip()?.nativeElement;
    const step = this.cardWidth() + this.gapWidth();
    if (!strip || !step) return;
    const cards = Math.max(1, Math.floor(strip.clientWidth / step));
    strip.scrollBy({ left: direction * cards * step, behavior: 'smooth' });
  }

  /** A page that is come back to draws its cards before it shows, and what doesn't show can't be scrolled. */
  private whenLaidOut(move: () => void) {
    const strip = this.strip()!.nativeElement;
    if (strip.clientWidth || !('ResizeObserver' in window)) return move();
    const observer = new ResizeObserver(() => {
      if (!strip.clientWidth) return;
      observer.disconnect();
      move();
    });
    observer.observe(strip);
    this.destroyRef.onDestroy(() => observer.disconnect());
  }

  private scroll(index: number, behavior: ScrollBehavior = 'smooth') {
    const strip = this.strip()?.nativeElement;
    const [first, card] = [strip?.children[0], strip?.children[index]] as (HTMLElement | undefined)[];
    // On a desk the cards may be wider.
    const laidOut = first && card ? card.offsetLeft - first.offsetLeft : 0;
    strip?.scrollTo({ left: laidOut || index * this.cardWidth() + index * this.gapWidth(), behavior });
  }
}
