import type { Signal } from '@angular/core';
import { afterNextRender, DestroyRef, inject, signal } from '@angular/core';

/** Whether the element has been scrolled under the page's bar. */
export function scrolledPast(element: HTMLElement): Signal<boolean> {
  const isPast = signal(false);
  const lifetime = inject(DestroyRef);
  afterNextRender(() => {
    const content = element.closest('ion-content');
    if (!content) return;
    const inset = parseFloat(getComputedStyle(document.documentElement).getPropertyValue('--ion-safe-area-top')) || 0;
    const threshold = element.getBoundingClientRect().top - content.getBoundingClientRect().top + inset + 16;
    const follow = ({ detail }: Event & { detail?: unknown }) => isPast.set((detail as { scrollTop: number }).scrollTop > threshold);
    content.scrollEvents = true;
    content.addEventListener('ionScroll', follow);
    lifetime.onDestroy(() => content.removeEventListener('ionScroll', follow));
  });
  return isPast.asReadonly();
}
