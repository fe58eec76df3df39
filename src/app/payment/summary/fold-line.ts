import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { Collapse } from '../../ui/collapse/collapse';
import { ChevronIcon } from '../../ui/icons/chevron-icon';

/**
 * A line that opens its content when it is pressed anywhere. Content marked `icon` comes before the heading, content marked `amount` after
 * it. Content marked `end` follows the line, and pressing it doesn't open the line.
 */
@Component({
  selector: 'app-fold-line',
  imports: [ChevronIcon, Collapse],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <div class="flex items-center gap-1 large-letters:flex-wrap">
      <div class="relative flex min-h-13 min-w-0 flex-1 flex-wrap items-center gap-x-3 large-letters:basis-1/2">
        <ng-content select="[icon]" />
        <!-- If a name has a word that doesn't fit beside the amount, the amount moves below it. -->
        <div class="max-w-[calc(100%-3rem)] flex-1 py-1.5 wrap-break-word large-letters:max-w-full large-letters:basis-1/2">
          <h3 class="font-sans text-sm leading-5 font-semibold text-ink">
            <button
              type="button"
              class="rounded-sm text-left after:absolute after:inset-0"
              [attr.aria-expanded]="expanded()"
              (click)="expanded.set(!expanded())"
            >
              {{ heading() }}
            </button>
          </h3>
          @if (note()) {
            <p class="line-clamp-2 contain-inline-size large-letters:line-clamp-none text-[0.8125rem] leading-4.5 text-muted">
              {{ note() }}
            </p>
          }
        </div>
        <div class="ms-auto flex min-h-8 items-center gap-3 large-letters:gap-1">
          <ng-content select="[amount]" />
          <!-- The browser draws rotated elements above the button, so the chevron would take its press. -->
          <shared-chevron-icon
            class="pointer-events-none size-[20px]! flex-none text-primary-dark transition-transform"
            [class]="expanded() ? '-rotate-90' : 'rotate-90'"
          />
        </div>
      </div>
      <ng-content select="[end]" />
    </div>
    <shared-collapse [expanded]="expanded()"><ng-content /></shared-collapse>
  `,
})
export class FoldLine {
  readonly heading = input.required<string>();
  /** What the content says in short. */
  readonly note = input('');
  readonly expanded = model(false);
}
