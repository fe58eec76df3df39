import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ControlPassthroughDirective } from './control-passthrough-directive';
import { Select } from './select';
import { SelectOption } from './select-option';

/** Lets the traveller choose the gender given in their travel documents. */
@Component({
  selector: 'shared-gender-select',
  imports: [ReactiveFormsModule, Select, SelectOption],
  hostDirectives: [ControlPassthroughDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block min-w-0 grow' },
  template: `
    <shared-select [placeholder]="placeholder()" [formControl]="control()">
      <shared-option value="Male">Male</shared-option>
      <shared-option value="Female">Female</shared-option>
    </shared-select>
  `,
})
export class GenderSelect {
  readonly placeholder = input('Select Gender');

  protected readonly control = inject(ControlPassthroughDirective).control;
}
