import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { PriceRow } from './price-row';

/** A price line that opens and closes its parts wherever it is pressed. Content marked `beside` stays a separate button. */
@Component({
  selector: 'app-toggle-row',
  imports: [ChevronIcon, PriceRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative block' },
  template: `
    <app-price-row [kind]="kind()">
      <button
        type="button"
        class="-my-0.5 flex items-center gap-1 rounded-sm py-0.5 text-left after:absolute after:inset-x-0 after:-inset-y-1"
        [attr.aria-expanded]="expanded()"
        (click)="toggled.emit()"
      >
        <ng-content />
        <shared-chevron-icon variant="micro" class="transition-transform" [class]="expanded() ? '-rotate-90' : 'rotate-90'" />
      </button>
      <ng-content select="[beside]" />
      <ng-container ngProjectAs="[amount]"><ng-content select="[amount]" /></ng-container>
    </app-price-row>
  `,
})
export class ToggleRow {
  readonly expanded = input(false, { transform: booleanAttribute });
  readonly kind = input<'part' | 'group' | 'section'>('section');

  readonly toggled = output();
}
