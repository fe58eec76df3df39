import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormInput } from '../../ui/form-input/form-input';
import { MasterInput } from '../../ui/form-input/master-input';
import { MasterSelect } from '../../ui/form-input/master-select';
import { Sample } from './sample';

/** Frames that pages put around their own inputs. */
@Component({
  selector: 'app-older-inputs-section',
  imports: [FormInput, MasterInput, MasterSelect, ReactiveFormsModule, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './older-inputs-section.html',
})
export class OlderInputsSection {
  protected readonly driver = new FormControl('Maya Brooks');
  protected readonly wrong = new FormControl('', Validators.required);
  protected readonly states = ['Florida', 'Massachusetts', 'New York'];
  protected readonly state = signal<unknown>(undefined);
  protected readonly units = [
    { _selectValue: 'lb', _selectLabel: 'lb', _selectDescription: 'Pounds' },
    { _selectValue: 'kg', _selectLabel: 'kg', _selectDescription: 'Kilograms' },
  ];
  protected readonly unit = signal<unknown>('lb');

  constructor() {
    this.wrong.markAsTouched();
  }
}
