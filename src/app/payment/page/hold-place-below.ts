import { afterNextRender, DestroyRef, ElementRef, inject } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';

/**
 * Keeps everything below an element in its place on the screen when the element grows or shrinks. Only the browser on an iPhone doesn't do
 * this by itself. Call it where services can be injected.
 */
export function holdPlaceBelow() {
  if (CSS.supports('overflow-anchor', 'auto')) return;
  const [{ nativeElement: element }, lifetime] = [inject<ElementRef<HTMLElement>>(ElementRef), inject(DestroyRef)];
  afterNextRender(() => {
    const content = element.closest<Element & Pick<IonContent, 'getScrollElement'>>('ion-content');
    void content?.getScrollElement().then((scroller) => {
      if (!lifetime.destroyed) lifetime.onDestroy(holdWithin(scroller, element));
    });
  });
}

function holdWithin(scroller: HTMLElement, element: HTMLElement): () => void {
  /** Includes the gap beside the element, which appears and disappears with it. */
  const room = () => element.offsetHeight && element.offsetHeight + parseFloat(getComputedStyle(element.parentElement!).rowGap);
  let [taken, top] = [room(), scroller.scrollTop];
  const noteTop = () => (top = scroller.scrollTop);

  const observer = new ResizeObserver(() => {
    const above = element.previousElementSibling?.getBoundingClientRect();
    // During a payment all of this is hidden. If the element is beside the form, nothing is below it.
    if (!above?.height || !element.nextElementSibling) return;
    const change = room() - taken;
    taken += change;
    // If the page has become too short, the browser has already scrolled it back.
    const end = above.bottom + scroller.scrollTop - top;
    // Only scrolls if the change is out of sight. If the traveller can see it, everything above it should stay in place.
    if (end < scroller.getBoundingClientRect().top) scroller.scrollTop = top + change;
    noteTop();
  });
  observer.observe(element);
  scroller.addEventListener('scroll', noteTop, { passive: true });
  return () => {
    observer.disconnect();
    scroller.removeEventListener('scroll', noteTop);
  };
}
