import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { FormInput } from './form-input';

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
