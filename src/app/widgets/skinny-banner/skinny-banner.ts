import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import type { SkinnyBannerEntry } from '../../core/cms/cms-content';
import { ContentLinks } from '../../core/cms/content-links';
import { ExclamationCircle } from '../../ui/icons/exclamation-circle';
import { XMarkIcon } from '../../ui/icons/x-mark-icon';

/** A narrow banner with a message, a link and a close button. */
@Component({
  selector: 'shared-skinny-banner',
  imports: [ExclamationCircle, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'flex items-center gap-2 border-y py-1 ps-2 text-sm leading-5 text-ink',
    '[class]': "data().operationalAlert ? 'border-red-300 bg-red-50' : 'border-sky-blue-200 bg-sky-blue-50'",
    '[class.rounded-xl]': 'appVersion()',
    '[class.border-x]': 'appVersion()',
  },
  template: `
    @if (data().operationalAlert) {
      <shared-exclamation-circle class="size-5 flex-none text-danger" />
    }
    <!-- Where there is too little room for the whole message, it scrolls. -->
    <div class="flex min-w-0 flex-1 flex-wrap content-center-safe gap-x-1.5 self-stretch overflow-y-auto py-1">
      @if (data().text; as text) {
        <p>{{ text }}</p>
      }
      @if (data().linkText; as linkText) {
        <a class="-my-0.5 py-0.5 font-semibold text-primary-dark underline" [href]="data().linkUrl" (click)="open($event, linkText)">{{
          linkText
        }}</a>
      }
    </div>
    <button
      type="button"
      class="grid size-11 flex-none place-items-center"
      title="Close"
      aria-label="Close Banner"
      (click)="dismissBanner()"
    >
      <shared-x-mark-icon class="size-5" />
    </button>
  `,
})
export class SkinnyBanner {
  private readonly links = inject(ContentLinks);

  readonly data = input.required<SkinnyBannerEntry>();
  /** Draws the banner as a card, with rounded corners and a border on all sides. */
  readonly appVersion = input(false, { transform: booleanAttribute });

  readonly closeBanner = output();

  protected open(press: Event, linkText: string) {
    press.preventDefault();
    this.links.open(this.data().linkUrl, [
      { tag: 'utm_campaign', value: 'cobrand_promo' },
      { tag: 'utm_content', value: linkText },
    ]);
  }

  protected dismissBanner() {
    this.closeBanner.emit();
  }
}
