import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FieldLabel } from '../form-field/field-label';
import { FormField } from '../form-field/form-field';
import { FormInputV3Directive } from '../form-field/form-input-v3-directive';
import { FormSelectV3Directive } from '../form-field/form-select-v3-directive';
import { TextInput } from '../form-field/text-input';
import { FormSelect } from '../select/form-select';
import { Select } from '../select/select';
import { FormInput } from './form-input';
import { MasterInput } from './master-input';
import { MasterSelect } from './master-select';

@Component({
  imports: [
    FieldLabel,
    FormField,
    FormInput,
    FormInputV3Directive,
    FormSelect,
    FormSelectV3Directive,
    MasterInput,
    MasterSelect,
    ReactiveFormsModule,
    Select,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-form-field
      ><label sharedLabel>State</label><input sharedInput aria-describedby="hint" [formControl]="state"
    /></shared-form-field>
    <shared-form-field><label sharedLabel>State</label><shared-select aria-describedby="hint" [formControl]="state" /></shared-form-field>
    <shared-form-input label="State"><input aria-describedby="hint" [formControl]="state" /></shared-form-input>
    <shared-form-select label="State"><select id="own" [formControl]="state"></select></shared-form-select>
    <shared-master-input labelText="State"><input [formControl]="state" /></shared-master-input>
    <shared-master-input labelText="State" [control]="state"><shared-master-select standalone-dropdown [items]="[]" /></shared-master-input>
    <div><label for="v3">State</label><input id="v3" sharedFormInputV3 [formControl]="state" /></div>
    <div><label for="v3-select">State</label><shared-select buttonId="v3-select" sharedFormSelectV3 [formControl]="state" /></div>
    <p id="hint">As on the licence.</p>
  `,
})
class Page {
  readonly state = new FormControl('', Validators.required);
}

it('shows the same errors at the same time in every kind of field', async () => {
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const controls = [...element.querySelectorAll<HTMLInputElement>('input, select, [role=combobox]')];
  /** What screen readers say about a control after its name. */
  const said = (control: Element) => {
    const ids = control.getAttribute('aria-describedby')?.split(' ') ?? [];
    const texts = ids.map((id) => document.getElementById(id)?.textContent.trim());
    return [control.getAttribute('aria-invalid') === 'true' && 'wrong', ...texts].filter(Boolean).join('; ');
  };
  expect(controls.map((control) => control.labels![0]!.textContent.trim())).toEqual(Array(8).fill('State'));
  expect(
    controls.filter((control) => control.hasAttribute('aria-label')),
    'nothing hides the label',
  ).toEqual([]);
  expect(controls.map(said).filter((text) => text !== 'As on the licence.')).toEqual(Array(6).fill(''));

  fixture.componentInstance.state.markAsTouched();
  await fixture.whenStable();
  for (const control of controls) expect(said(control)).toMatch(/^wrong; (As on the licence\.; )?This field is required$/);

  fixture.componentInstance.state.setValue('Texas');
  await fixture.whenStable();
  expect(element.textContent).not.toContain('This field is required');
  expect(controls.map(said).join()).not.toContain('wrong');
});

it('counts the characters, and shows the hint until there is an error', async () => {
  @Component({
    imports: [FormInput, ReactiveFormsModule],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `<shared-form-input footerText="Row and letter" [characterLimit]="100" [errorMap]="{ seat: 'No such seat' }">
      <input [formControl]="seat" />
    </shared-form-input>`,
  })
  class Seat {
    readonly seat = new FormControl('Seat 4A');
  }
  const fixture = TestBed.createComponent(Seat);
  await fixture.whenStable();
  const lines = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('p')].map((line) => line.textContent);
  expect(lines()).toEqual(['Row and letter', '7/100']);
  const { seat } = fixture.componentInstance;
  seat.setErrors({ seat: true, unheardOf: true });
  seat.markAsTouched();
  await fixture.whenStable();
  expect(lines()).toEqual(['No such seat', '7/100']);
});
