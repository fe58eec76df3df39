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
 * A row of cards to swipe through. The page marks the content above the row as `header-cta`, and each card as `carousel-cards` with the
 * class `snap-center`.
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
  /** In pixels, like the gap. */
  readonly cardWidth = input(0, { transform: numberAttribute });
  readonly gapWidth = input(0, { transform: numberAttribute });
  /** The card to scroll to first, or -1 for none. */
  readonly initialCardIndex = input<number>();
  /** While true, the carousel waits with its first scroll. */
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

  /** Whether there are more cards to the left and to the right of those in view. */
  protected readonly hidden = signal({ left: false, right: false });

  constructor() {
    afterRenderEffect(() => {
      const index = this.initialCardIndex() ?? 0;
      if (!this.strip() || index === -1 || this.parentPageLoading() || this.hasOpened) return;
      this.hasOpened = true;
      // Without an animation, because an interrupted one would leave the card out of sight, and a locked row can't be scrolled by hand.
      this.whenLaidOut(() => this.scroll(index, 'instant'));
    });
  }

  /** Waits for the next rendering, because the chosen card may have grown or the row may have been locked. */
  scrollToCard(index: number) {
    afterNextRender(() => this.scroll(index), { injector: this.injector });
  }

  protected readPosition() {
    const strip = this.strip()?.nativeElement;
    if (!strip) return;
    const left = strip.scrollLeft > 1;
    const right = strip.scrollLeft + strip.clientWidth < strip.scrollWidth - 1;
    // There are many scroll events a second, so the signal is set only when something has changed.
    if (left !== this.hidden().left || right !== this.hidden().right) this.hidden.set({ left, right });
  }

  /**
   * Brings a card fully into view when the keyboard focuses it. It goes to the middle, where the row snaps, because the row would otherwise
   * move on and might cut the card off.
   */
  protected showFocused({ target }: Event) {
    if (this.disableScroll() || !(target as Element).matches(':focus-visible')) return;
    const strip = this.strip()!.nativeElement;
    const card = ([...strip.children] as HTMLElement[]).find((each) => each.contains(target as Element))!;
    strip.scrollTo({ left: card.offsetLeft - (strip.clientWidth - card.offsetWidth) / 2, behavior: 'instant' });
  }

  /** Scrolls on by as many cards as fit into the row. */
  protected turn(direction: 1 | -1) {
    const strip = this.strip()?.nativeElement;
    const step = this.cardWidth() + this.gapWidth();
    if (!strip || !step) return;
    const cards = Math.max(1, Math.floor(strip.clientWidth / step));
    strip.scrollBy({ left: direction * cards * step, behavior: 'smooth' });
  }

  /** When the traveller returns to a page, its cards are drawn before it is visible, and a hidden row can't be scrolled. */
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
    // On a desktop, the cards may be wider than `cardWidth`.
    const laidOut = first && card ? card.offsetLeft - first.offsetLeft : 0;
    strip?.scrollTo({ left: laidOut || index * this.cardWidth() + index * this.gapWidth(), behavior });
  }
}
