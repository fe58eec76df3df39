import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { email } from '../../core/model/forms/contact-rules';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { StillNeeded } from './still-needed';

const required = () => new FormControl('', { nonNullable: true, validators: Validators.required });

@Component({
  imports: [FieldLabel, FormField, ReactiveFormsModule, StillNeeded, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="card">
      <form [formGroup]="form">
        @for (name of names; track name) {
          <shared-form-field>
            <label sharedLabel [indicator]="name === 'Email' ? 'optional' : 'required'">{{ name }}</label>
            <input sharedInput type="text" [formControlName]="name" />
          </shared-form-field>
        }
      </form>
      <app-still-needed />
    </div>
  `,
})
class Step {
  readonly form = new FormGroup({
    Surname: required(),
    Gender: required(),
    City: required(),
    Email: new FormControl('', { nonNullable: true, validators: email }),
    Country: required(),
    Number: required(),
  });
  readonly names = Object.keys(this.form.controls);
}

it('names the fields that keep a step from being saved, and keeps its room when the last one is filled in', async () => {
  const fixture = TestBed.createComponent(Step);
  const element = fixture.nativeElement as HTMLElement;
  const fill = async (values: Partial<Record<string, string>>) => {
    fixture.componentInstance.form.patchValue(values);
    await fixture.whenStable();
    return element.querySelector('app-still-needed')!.textContent;
  };
  expect(await fill({})).toBe('Still needed: Surname, Gender, City and 2 more');
  expect(await fill({ Gender: 'Female' })).toBe('Still needed: Surname, City, Country, Number');
  expect(await fill({ Surname: 'Sato', City: 'Cancun', Number: '7', Email: 'hana@' })).toBe('Still needed: Email, Country');
  expect(await fill({ Email: '', Country: 'Mexico' })).toBe('');
  expect(element.querySelector('[data-longest]')!.getAttribute('data-longest')).toBe('Still needed: Surname, Gender, City and 2 more');
});
