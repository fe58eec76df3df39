import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The sky that a page begins under: its heading, a line below it, and clouds on which the first card stands. */
@Component({
  selector: 'app-sky',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative block text-white' },
  template: `
    <ng-content select="booking-mobile-top-navbar" />
    <div class="page-column pb-[76px] pt-4" [class.page-column-wide]="wide()">
      @if (heading()) {
        <h1 class="text-[26px] leading-8 tracking-tight text-white">{{ heading() }}</h1>
      }
      @if (text()) {
        <p class="mt-1 text-sm text-[#d5e6ff]">{{ text() }}</p>
      }
      <ng-content />
    </div>
    <svg class="absolute inset-x-0 -bottom-px h-9 w-full" viewBox="0 0 390 36" preserveAspectRatio="none" aria-hidden="true">
      <path fill="#f5f9ff" d="M0 36V22c34-13 64-7 86 2 17-17 52-21 76-4 26-20 66-15 82 3 21-11 45-9 60 1 18-10 46-13 86-4v16z" />
    </svg>
  `,
  styles: `
    :host {
      background: linear-gradient(168deg, var(--color-navy), var(--color-primary-dark) 55%, var(--color-primary));
    }
  `,
})
export class Sky {
  /** Left out where the card below holds the page's heading. */
  readonly heading = input('');
  readonly text = input('');
  /** For pages whose cards use the width that a desk has. */
  readonly wide = input(false, { transform: booleanAttribute });
}
