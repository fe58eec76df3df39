import type { ElementRef, Signal, WritableSignal } from '@angular/core';
import { effect, signal } from '@angular/core';

/** The position of a section, in pixels from the top of the window. */
type Place = Pick<DOMRect, 'top' | 'bottom'>;

/** How far below the top of the window a section may begin for the traveller to be at it. */
const LEEWAY = 150;

/**
 * Whether the traveller is at the section. The last one on a page may be too short to scroll up to the top, so it is enough if its end is
 * visible, above `end`.
 */
export const isAtSection = ({ top, bottom }: Place, end: number) => bottom > 0 && (top <= LEEWAY || bottom <= end);

/**
 * Becomes true once the section has scrolled above the lowest `share` percent of the window, and stays true as long as the section exists.
 */
export function reachedOnce(section: Signal<ElementRef<HTMLElement> | undefined>, share: Signal<number>): WritableSignal<boolean> {
  const isReached = signal(false);
  effect((onCleanup) => {
    const element = section()?.nativeElement;
    isReached.set(false);
    if (!element) return;
    const observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some((entry) => entry.isIntersecting)) return;
        isReached.set(true);
        observer.disconnect();
      },
      { rootMargin: `0px 0px -${share()}% 0px` },
    );
    observer.observe(element);
    onCleanup(() => observer.disconnect());
  });
  return isReached;
}
