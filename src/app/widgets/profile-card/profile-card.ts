import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The card around each section of the account and rewards pages. */
@Component({
  selector: 'shared-profile-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    <div class="flex flex-col gap-x-4 gap-y-2 md:flex-row md:items-center md:justify-between">
      <h2 class="text-lg" [class.font-sans]="!useFontPoppins()" [class.sr-only]="isPageTitle()" [innerHTML]="cardTitle()"></h2>
      <ng-content select="[rightTitle]" />
    </div>
    <div class="mt-1 text-sm text-muted empty:hidden"><ng-content select="[description]" /></div>
    <div class="mt-4"><ng-content /></div>
  `,
})
export class ProfileCard {
  /** May contain simple HTML. */
  readonly cardTitle = input.required<string>();
  /** The page has the same title, so this one is only read out. */
  readonly isPageTitle = input(false, { transform: booleanAttribute });
  /** Sets the heading in the display font. */
  readonly useFontPoppins = input(false, { transform: booleanAttribute });
}
