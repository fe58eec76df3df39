import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The large heading at the top of a page. Its texts may contain HTML, which Angular sanitises. */
@Component({
  selector: 'booking-mobile-hero-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block w-full' },
  template: `
    <h1 class="text-[1.625rem] leading-[1.2] text-white" [innerHTML]="heroText()"></h1>
    @if (useSeparator()) {
      <hr class="my-2.5 ml-8 w-1/4 border-white" />
    }
    <div class="pl-2.5 text-sm text-white" [innerHTML]="subtext()"></div>
  `,
})
export class HeroText {
  readonly heroText = input<string | null>();
  readonly subtext = input<string | null>();
  readonly useSeparator = input(false, { transform: booleanAttribute });
}
