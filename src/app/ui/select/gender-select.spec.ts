import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { chooseOption } from '../../../testing/choose-option';
import { FieldLabel } from '../form-field/field-label';
import { FormField } from '../form-field/form-field';
import { GenderSelect } from './gender-select';

it('updates the form, and its field shows an error if nothing is chosen', async () => {
  @Component({
    imports: [FieldLabel, FormField, GenderSelect, ReactiveFormsModule],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `
      <form [formGroup]="form">
        <shared-form-field>
          <label sharedLabel>Gender</label>
          <shared-gender-select formControlName="gender" />
        </shared-form-field>
      </form>
    `,
  })
  class Page {
    readonly form = new FormGroup({ gender: new FormControl('', Validators.required) });
  }
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const { form } = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  const trigger = element.querySelector<HTMLElement>('[role=combobox]')!;
  expect(trigger.getAttribute('aria-required')).toBe('true');
  expect(trigger.textContent.trim()).toBe('Select Gender');

  form.markAllAsTouched();
  await fixture.whenStable();
  expect(element.querySelector('app-error-messages')!.textContent.trim()).toBe('This field is required');

  await chooseOption(fixture, trigger, 'Female');
  expect(form.value).toEqual({ gender: 'Female' });
  expect(element.querySelector('app-error-messages')).toBeNull();
});
