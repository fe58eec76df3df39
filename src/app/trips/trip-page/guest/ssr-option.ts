import { booleanAttribute, ChangeDetectionStrategy, Component, input, numberAttribute, output } from '@angular/core';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Spinner } from '../../../ui/buttons/spinner';
import type { ManageTripSsrSection } from './ssr-sections';

/** One kind of extra in a guest's card, with the button to change it. An `icon` is on the left, all other content below the title. */
@Component({
  selector: 'shared-manage-trip-ssr-option',
  imports: [ButtonsTextLink, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid min-h-11 grid-cols-[24px_1fr_auto] items-center gap-x-3 border-line py-1 text-sm not-first-of-type:border-t' },
  template: `
    <div class="size-6 text-primary-dark" aria-hidden="true"><ng-content select="[icon]" /></div>
    <div class="min-w-0">
      <p class="font-semibold min-[18rem]:whitespace-nowrap has-[+div>*]:after:content-[':']">{{ section().label }}</p>
      <div class="text-muted">
        @if (section().details; as details) {
          <p class="truncate">{{ details }}</p>
        }
        <ng-content />
      </div>
    </div>
    @if (loading()) {
      <shared-spinner size="20" color="medium" role="progressbar" aria-label="Loading" />
    } @else if (canEdit()) {
      <button
        type="button"
        sharedButtonsTextLink
        size="medium"
        class="min-h-11 min-w-11 text-end"
        [attr.aria-label]="section().actionLabel + ' ' + section().label"
        [tabIndex]="tabIndex()"
        [disabled]="disabled()"
        (click)="actionClicked.emit(section().id)"
      >
        {{ section().actionLabel }}
      </button>
    }
  `,
})
export class SsrOption {
  readonly section = input.required<ManageTripSsrSection>();
  readonly canEdit = input(false, { transform: booleanAttribute });
  readonly tabIndex = input(0, { transform: numberAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });

  readonly actionClicked = output<ManageTripSsrSection['id']>();
}
