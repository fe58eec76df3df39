import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CheckCircleIcon } from '../../ui/icons/check-circle-icon';
import { ExclamationCircleIcon } from '../../ui/icons/exclamation-circle-icon';
import { ExclamationTriangleIcon } from '../../ui/icons/exclamation-triangle-icon';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';

/** Highlights something important on a page, with an icon for its type, a title and any content. */
@Component({
  selector: 'shared-callout',
  imports: [CheckCircleIcon, ExclamationCircleIcon, ExclamationTriangleIcon, InformationCircleIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <div role="alert" class="box flex items-start gap-2 rounded-md border p-3 text-start text-sm" [class]="variant()">
      <span aria-hidden="true" class="flex h-5 shrink-0 items-center">
        <ng-content select="[calloutIcon]">
          @switch (variant()) {
            @case ('success') {
              <shared-check-circle-icon />
            }
            @case ('warning') {
              <shared-exclamation-triangle-icon />
            }
            @case ('danger') {
              <shared-exclamation-circle-icon />
            }
            @default {
              <shared-information-circle-icon />
            }
          }
        </ng-content>
      </span>
      <div class="flex min-w-0 flex-1 flex-col gap-1">
        @if (title(); as text) {
          <p class="font-semibold">{{ text }}</p>
        }
        <ng-content />
      </div>
    </div>
  `,
  styles: `
    .box {
      color: #02397b;
      background: #f8fbff;
      border-color: #c1ddff;
    }

    .success {
      color: #166534;
      background: #f0fdf4;
      border-color: rgb(22 163 74 / 30%);
    }

    .warning {
      color: #b45309;
      background: #fffbeb;
      border-color: rgb(251 191 36 / 30%);
    }

    .danger {
      color: #7f1d1d;
      background: #fef2f2;
      border-color: rgb(220 38 38 / 30%);
    }
  `,
})
export class Callout {
  readonly variant = input<'info' | 'success' | 'warning' | 'danger'>('info');
  readonly title = input<string>();
}
