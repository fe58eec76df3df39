import { ChangeDetectionStrategy, Component, inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormSelect } from '../select/form-select';
import { FormInput } from './form-input';
import { MasterInput } from './master-input';
import { MasterSelect } from './master-select';

it('lists messages in its own order, keeps the texts that a page gave, and counts letters', async () => {
  const control = new FormControl('Seat 4A');
  const errorMap = signal<Record<string, string>>({ seat: 'No such seat', required: 'Please name a seat' });
  const fixture = TestBed.createComponent(FormInput, {
    bindings: [
      inputBinding('control', () => control),
      inputBinding('errorMap', errorMap),
      inputBinding('characterLimit', () => 100),
      inputBinding('footerText', () => 'Row and letter'),
    ],
  });
  await fixture.whenStable();
  const lines = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('p')].map((line) => line.textContent);
  expect(lines()).toEqual(['Row and letter', '7/100']);

  control.setErrors({ seat: true, minDate: true, unheardOf: true, required: true });
  control.markAsTouched();
  errorMap.set({});
  await fixture.whenStable();
  expect(lines()).toEqual(['*Please name a seat', '*Invalid date', '*No such seat', '7/100']);
});

it("tells screen readers at the page's own control what is wrong with it", async () => {
  @Component({
    imports: [FormInput, FormSelect, ReactiveFormsModule],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `
      <shared-form-input [control]="control"><input aria-describedby="hint" [formControl]="control" /></shared-form-input>
      <shared-form-select [control]="control"><select [formControl]="control"></select></shared-form-select>
      <p id="hint">As on the licence.</p>
    `,
  })
  class Page {
    readonly control = new FormControl('', Validators.required);
  }
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const told = () =>
    [...element.querySelectorAll('input, select')].map((control) => {
      const ids = control.getAttribute('aria-describedby')!.split(' ');
      return [
        control.getAttribute('aria-invalid'),
        ids
          .map((id) => document.getElementById(id)!.textContent.trim())
          .join(' ')
          .trim(),
      ];
    });
  expect(told()).toEqual([
    [null, 'As on the licence.'],
    [null, ''],
  ]);
  fixture.componentInstance.control.markAsTouched();
  await fixture.whenStable();
  expect(told()).toEqual([
    ['true', 'As on the licence. *This field is required'],
    ['true', '*This field is required'],
  ]);
});

it('names a list by the label of its frame, not by what stands in the empty list', async () => {
  @Component({
    imports: [MasterInput, MasterSelect],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `
      <shared-master-input labelText="State"><shared-master-select standalone-dropdown [items]="['Texas']" /></shared-master-input>
      <shared-master-select aria-label="Unit" [items]="['lb']" />
    `,
  })
  class Page {}
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const lists = [...(fixture.nativeElement as HTMLElement).querySelectorAll('[role=combobox]')];
  expect(lists.map((list) => [list.getAttribute('aria-label'), list.textContent.trim()])).toEqual([
    ['State', 'Select'],
    ['Unit', 'Select'],
  ]);
});
