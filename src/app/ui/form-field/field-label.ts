import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FORM_FIELD } from './form-field-token';

/** A field's label. Outside a field, it wraps a checkbox or radio button. */
@Component({
  selector: 'label[sharedLabel]',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class]': 'color()',
    '[class.kit-field-label]': 'field',
    '[class.kit-choice-label]': '!field',
    '[attr.id]': 'field?.labelId',
    '[attr.for]': 'for() || field?.labelledId()',
  },
  template: `
    <ng-content select="input" />
    <span
      ><ng-content />
      @if (indicator()) {
        <span aria-hidden="true" [class.font-semibold]="isRequired()">{{ isRequired() ? '*' : ' (Optional)' }}</span>
      }
    </span>
  `,
})
export class FieldLabel {
  readonly for = input<string | null>();
  /** "required" or "optional". */
  readonly indicator = input<string | null>();
  /** A text colour class. */
  readonly color = input('');

  protected readonly field = inject(FORM_FIELD, { optional: true });
  protected readonly isRequired = computed(() => this.indicator() === 'required');
}
