import { afterNextRender, DestroyRef, DOCUMENT, ElementRef, inject, Injector } from '@angular/core';
import { focusHeading } from './focus-heading';

const overlays = 'ion-modal, ion-alert, ion-popover, ion-menu, .cdk-overlay-container';

/** Focuses the page's title when the page appears, so that screen readers announce the page and the keyboard continues from there. */
export function focusTitle() {
  const header = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const document = inject(DOCUMENT);
  const injector = inject(Injector);

  const focus = () => {
    const page = header.closest('.ion-page');
    const active = document.activeElement;
    // Leaves the focus alone if the traveller is already filling in the page or has a dialog open.
    if (!page || page.contains(active) || active?.closest(overlays)) return;
    // On a desktop, the header may be hidden.
    const title = page.querySelector('h1');
    if (!title?.getClientRects().length) return;
    focusHeading(title);
  };

  const onEnter = ({ target }: Event) => {
    if (!(target as Element).contains(header)) return;
    focus();
    // Without an animation, the page is entered before it has rendered what it reads at each visit.
    if (!header.closest('.ion-page')?.querySelector('h1')) afterNextRender(focus, { injector });
  };
  document.addEventListener('ionViewDidEnter', onEnter, { capture: true });
  inject(DestroyRef).onDestroy(() => document.removeEventListener('ionViewDidEnter', onEnter, { capture: true }));
  // On a page that loads first, the header appears only after the page has been entered.
  afterNextRender(() => {
    if (document.activeElement === document.body) focus();
  });
}
