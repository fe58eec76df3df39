import type { ElementRef, Signal, WritableSignal } from '@angular/core';
import { effect, signal } from '@angular/core';

/** Where a part of the page stands, in pixels from the top of the window. */
type Place = Pick<DOMRect, 'top' | 'bottom'>;

/** How far below the window's top a section may begin that the traveller is at. */
const LEEWAY = 150;

export const isInWindow = ({ top, bottom }: Place, height: number) => top < height && bottom > 0;

/** Whether the traveller is at the section. The last one of a page may be too short to come up to the top: then its end counts. */
export const isAtSection = ({ top, bottom }: Place, height: number) => bottom > 0 && (top <= LEEWAY || bottom <= height);

/** Turns true once the section has come up above the lowest `share` percent of the window, and stays so as long as the section is there. */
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
