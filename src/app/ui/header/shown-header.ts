import type { Signal } from '@angular/core';
import { afterNextRender, DestroyRef, DOCUMENT, ElementRef, inject, Injectable, signal } from '@angular/core';

/** What other parts of the app can ask the header of the page on screen. */
interface Header {
  readonly offersLogin: Signal<boolean>;
  logIn(): void;
}

/** Knows the header of the page on screen. On a desktop, the bar with the tabs has its button for logging in. */
@Injectable({ providedIn: 'root' })
export class ShownHeader {
  private readonly header = signal<Header | undefined>(undefined);
  readonly current = this.header.asReadonly();

  /** Follows the header that calls this. The outlet keeps pages that were left, so several headers exist at the same time. */
  follow(header: Header) {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const document = inject(DOCUMENT);
    const pageOf = () => element.closest('.ion-page');
    const onEnter = ({ target }: Event) => target === pageOf() && this.header.set(header);
    document.addEventListener('ionViewWillEnter', onEnter, { capture: true });
    inject(DestroyRef).onDestroy(() => document.removeEventListener('ionViewWillEnter', onEnter, { capture: true }));
    // On a page that loads first, the header appears only after the page has been entered.
    afterNextRender(() => !pageOf()?.matches('.ion-page-hidden') && this.header.set(header));
  }
}
