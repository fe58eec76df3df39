import { afterNextRender, DestroyRef, DOCUMENT, ElementRef, inject } from '@angular/core';

const overlays = 'ion-modal, ion-alert, ion-popover, ion-menu, .cdk-overlay-container';

/** Puts the focus on a page's title when the page is shown: a screen reader says it, and the keyboard goes on from there. */
export function focusTitle() {
  const header = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const document = inject(DOCUMENT);

  const focus = () => {
    const page = header.closest('.ion-page');
    const active = document.activeElement;
    // Whoever has begun to fill in the page, or has a dialog before it, stays there.
    if (!page || page.contains(active) || active?.closest(overlays)) return;
    // The header itself may be left out on a desk.
    const title = page.querySelector('h1');
    if (!title?.getClientRects().length) return;
    title.tabIndex = -1;
    title.focus({ preventScroll: true });
  };

  const onEnter = ({ target }: Event) => {
    if ((target as Element).contains(header)) focus();
  };
  document.addEventListener('ionViewDidEnter', onEnter, { capture: true });
  inject(DestroyRef).onDestroy(() => document.removeEventListener('ionViewDidEnter', onEnter, { capture: true }));
  // A page that had to load first gets its header late.
  afterNextRender(() => {
    if (document.activeElement === document.body) focus();
  });
}
