import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, numberAttribute } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBriefcase } from '@ng-icons/heroicons/outline';
import { heroCheckCircleSolid } from '@ng-icons/heroicons/solid';

/** A kind of bag: its size limit, and how many a guest may have or whether the fare includes it. */
@Component({
  selector: 'app-bag-line',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-[1.25rem_1fr] gap-x-3 text-[0.9375rem] leading-5.5' },
  template: `
    <ng-icon size="20px" class="mt-0.5" [color]="look().color" [svg]="look().icon" />
    <div class="min-w-0">
      <span class="font-semibold" role="heading" [attr.aria-level]="level()">{{ name() }}</span>
      @if (note()) {
        <span> · {{ note() }}</span>
      }
      <p class="text-[0.8125rem] leading-4.5 text-muted">{{ about() }}</p>
    </div>
  `,
})
export class BagLine {
  readonly name = input.required<string>();
  /** The level of the name as a heading. */
  readonly level = input(3, { transform: numberAttribute });
  readonly note = input('');
  readonly about = input.required<string>();
  readonly isIncluded = input(false, { transform: booleanAttribute });

  protected readonly look = computed(() =>
    this.isIncluded()
      ? { icon: heroCheckCircleSolid, color: 'var(--color-success)' }
      : { icon: heroBriefcase, color: 'var(--color-primary)' },
  );
}
