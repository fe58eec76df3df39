import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
  DOCUMENT,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, filter, fromEvent } from 'rxjs';
import type { Section } from './active-tab';
import { activeTab, targetOf } from './active-tab';

/** A section of a long page, with the id of the element at which it begins. */
export interface ScrollTab {
  name: string;
  id: string;
}

const RESTING_MILLIS = 100;

/**
 * Tabs that lead to the sections of a long page, and mark the one that is being read. The page scrolls its own content and reports where
 * that has stopped. With `isMobile` off the window scrolls instead, and the tabs follow it by themselves.
 */
@Component({
  selector: 'shared-scroll-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block border-b border-line', '[class.bg-ground]': 'sticky()' },
  template: `
    <div #strip class="relative flex gap-8 overflow-x-auto px-4 [scrollbar-width:none]">
      @for (tab of scrollTabs(); track tab.id) {
        <button
          type="button"
          class="h-[52px] flex-none border-y-2 border-transparent text-sm leading-5 font-semibold whitespace-nowrap text-muted aria-[current]:border-b-navy aria-[current]:text-navy"
          [id]="tab.id + '-btn'"
          [attr.aria-label]="tab.name + ' tab'"
          [attr.aria-current]="tab === currentScrollTab() || null"
          (click)="scrollToGroup($index)"
        >
          {{ tab.name }}
        </button>
      }
    </div>
  `,
})
export class ScrollTabs {
  private readonly document = inject(DOCUMENT);
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  readonly scrollTabs = input([], { transform: (tabs: readonly (ScrollTab | null | undefined)[]) => tabs.filter((tab) => !!tab) });
  /** The position at which the page's content has stopped scrolling. */
  readonly currentPageScroll = input<number>();
  readonly isMobile = input(true);
  /** Added to the target of a tap. */
  readonly scrollOffset = input(0);
  /** At this scroll position, the last tab is marked. */
  readonly maxScroll = input<number>();
  /** The tabs lie over the page, which positions them. */
  readonly sticky = input(false, { transform: booleanAttribute });
  /** The position to which the page should scroll its content. */
  readonly scrollChange = output<number>();

  protected readonly currentScrollTab = linkedSignal<ScrollTab | undefined>(() => this.scrollTabs()[0]);
  /** The tapped tab, until the page has stopped scrolling. */
  private tapped?: number;
  private lastScroll?: number;

  constructor() {
    effect(() => {
      const scroll = this.currentPageScroll();
      untracked(() => this.handleCurrentPageScroll(scroll));
    });
    fromEvent(this.document, 'scroll')
      .pipe(
        filter(() => !this.isMobile()),
        debounceTime(RESTING_MILLIS),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.onWindowScroll());
  }

  protected scrollToGroup(index: number) {
    this.tapped = index;
    this.currentScrollTab.set(this.scrollTabs()[index]);
    const section = this.sections()[index];
    const target = section && targetOf(section, this.place);
    if (target === undefined || target === this.lastScroll) return;
    this.scrollTabToCenter();
    if (this.isMobile()) this.scrollChange.emit(target);
    else this.document.defaultView?.scrollTo({ top: target, behavior: 'smooth' });
  }

  private handleCurrentPageScroll(scroll = 0) {
    this.lastScroll = scroll;
    const tabs = this.scrollTabs();
    if (scroll && scroll === this.maxScroll()) return this.currentScrollTab.set(tabs.at(-1));
    this.currentScrollTab.set(tabs[activeTab(scroll, scroll ? this.sections() : [], this.place, this.tapped)]);
    this.tapped = undefined;
    this.scrollTabToCenter();
  }

  private onWindowScroll() {
    const { scrollTop, clientHeight, scrollHeight } = this.document.documentElement;
    if (scrollTop + clientHeight >= scrollHeight) this.currentScrollTab.set(this.scrollTabs().at(-1));
    else this.handleCurrentPageScroll(scrollTop);
  }

  private scrollTabToCenter() {
    const strip = this.strip().nativeElement;
    const button = [...strip.children][this.scrollTabs().indexOf(this.currentScrollTab()!)] as HTMLElement | undefined;
    strip.scrollTo({ left: button ? button.offsetLeft + (button.offsetWidth - strip.clientWidth) / 2 : 0, behavior: 'smooth' });
  }

  private get place() {
    const root = this.document.documentElement;
    const inset = this.isMobile() ? parseInt(getComputedStyle(root).getPropertyValue('--ion-safe-area-top')) : 0;
    return { scrollOffset: this.scrollOffset(), safeAreaTop: inset || 0 };
  }

  /**
   * Measured relative to the element that scrolls. Pages stay in the document after the traveller has left them, with the same ids, so this
   * only searches the current one.
   */
  private sections(): (Section | undefined)[] {
    const scrolled = (this.isMobile() && this.strip().nativeElement.closest('ion-content > *')) || this.document.documentElement;
    const start = scrolled.getBoundingClientRect().top;
    return this.scrollTabs().map(({ id }) => {
      const box = scrolled.querySelector(`[id="${id}"]`)?.getBoundingClientRect();
      return box && { top: box.top - start, height: box.height };
    });
  }
}
