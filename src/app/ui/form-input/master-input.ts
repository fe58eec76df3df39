import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ErrorMessages } from '../form-field/error-messages';
import { FieldLabel } from '../form-field/field-label';
import { FormField } from '../form-field/form-field';
import { FORM_FIELD } from '../form-field/form-field-token';
import { ExclamationCircleIcon } from '../icons/exclamation-circle-icon';

/**
 * A `shared-form-field` with room for dropdowns, icons and texts on both sides. If the page provides an `error-text`, it replaces the
 * messages.
 */
@Component({
  selector: 'shared-master-input',
  imports: [ErrorMessages, ExclamationCircleIcon, FieldLabel],
  providers: [{ provide: FORM_FIELD, useExisting: MasterInput }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './master-input.html',
})
export class MasterInput extends FormField {
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly labelText = input('');
  readonly cornerHint = input('');
  readonly leadingIcon = input('');
  readonly leadingText = input('');
  readonly trailingText = input('');
  readonly trailingIcon = input('');
  readonly helpText = input('');

  protected override readonly hasHint = computed(() => !!this.helpText());

  focusInput() {
    document.getElementById(this.labelledId())?.focus();
  }
}
