import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { FieldLabel } from './field-label';
import { FormField } from './form-field';
import { FormFieldHint } from './form-field-hint';
import { FormFieldSuffix } from './form-field-suffix';
import { TextInput } from './text-input';

const aForm = () => new FormGroup({ email: new FormControl('', [Validators.required, Validators.email]) });

@Component({
  imports: [FieldLabel, FormField, FormFieldHint, FormFieldSuffix, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="form()">
      <shared-form-field [errorMap]="{ email: 'An email address has an @ in it' }">
        <label sharedLabel indicator="required">Email</label>
        <input sharedInput formControlName="email" />
        <p sharedFormFieldHint>Your boarding pass goes there.</p>
      </shared-form-field>
      <shared-form-field>
        <label sharedLabel for="own">Other</label>
        <input id="own" sharedInput />
        <button sharedFormFieldSuffix type="button">Clear</button>
      </shared-form-field>
    </form>
  `,
})
class Page {
  readonly form = signal(aForm());
}

async function open() {
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const [email, other] = [...element.querySelectorAll('input')] as [HTMLInputElement, HTMLInputElement];
  const field = element.querySelector('shared-form-field')!;
  return {
    fixture,
    email,
    other,
    /** What screen readers say after the control's name. */
    description: () =>
      (email.getAttribute('aria-describedby') ?? '')
        .split(' ')
        .map((id) => document.getElementById(id)?.textContent?.trim())
        .filter(Boolean),
    alert: () => field.querySelector('[role=alert]')?.textContent?.trim(),
    async type(text: string) {
      email.value = text;
      email.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    },
    async leave() {
      email.dispatchEvent(new Event('focusin', { bubbles: true }));
      email.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
  };
}

it('validates a field when the traveller leaves it, and removes the message as soon as the value is right', async () => {
  const { email, description, alert, type, leave } = await open();
  expect(email.labels![0]!.textContent.trim()).toBe('Email*');
  expect(email.getAttribute('aria-required')).toBe('true');
  expect(description()).toEqual(['Your boarding pass goes there.']);

  await type('maya');
  expect(alert()).toBeUndefined();
  await leave();
  expect(alert()).toBe('An email address has an @ in it');
  expect(description()).toEqual(['An email address has an @ in it']);
  expect(email.getAttribute('aria-invalid')).toBe('true');

  await type('');
  expect(alert()).toBe('This field is required');
  await type('maya@tavro.example');
  expect(alert()).toBeUndefined();
  expect(email.hasAttribute('aria-invalid')).toBe(false);
});

it('shows no message before the mouse button is released, so that the click on the next field hits it', async () => {
  const { fixture, other, alert, leave } = await open();
  other.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  await leave();
  expect(alert()).toBeUndefined();
  other.dispatchEvent(new Event('pointerup', { bubbles: true }));
  await fixture.whenStable();
  expect(alert()).toBe('This field is required');
});

it('lets only those messages interrupt screen readers that belong to a field the traveller has been in', async () => {
  const { fixture, email, alert, description, type, leave } = await open();
  fixture.componentInstance.form().markAllAsTouched();
  await fixture.whenStable();
  expect(description()).toEqual(['This field is required']);
  expect(alert()).toBeUndefined();
  email.dispatchEvent(new Event('focusin', { bubbles: true }));
  await fixture.whenStable();
  expect(alert(), 'read a second time').toBeUndefined();
  await type('maya');
  await leave();
  expect(alert()).toBe('An email address has an @ in it');
});

it('follows the new control when the page rebuilds its form', async () => {
  const { fixture, alert, leave } = await open();
  await leave();
  expect(alert()).toBe('This field is required');

  const next = aForm();
  fixture.componentInstance.form.set(next);
  await fixture.whenStable();
  expect(alert()).toBeUndefined();
  next.markAllAsTouched();
  await fixture.whenStable();
  expect(alert()).toBe('This field is required');
});

it("doesn't change the ids of a label and a control that already have them", async () => {
  const { other } = await open();
  expect(other.id).toBe('own');
  expect(other.labels![0]!.textContent.trim()).toBe('Other');
});

it('stays highlighted when the focus moves from the control to a button beside it, but not when the button gets the focus first', async () => {
  const { fixture, other } = await open();
  const field = other.closest('[data-input-row]')!;
  const button = field.querySelector('button')!;
  const isFocused = async () => {
    await fixture.whenStable();
    return field.classList.contains('kit-field-focused');
  };
  document.body.append(fixture.nativeElement as HTMLElement);
  button.focus();
  expect(await isFocused()).toBe(false);
  other.focus();
  expect(await isFocused()).toBe(true);
  button.focus();
  expect(await isFocused()).toBe(true);
  button.blur();
  expect(await isFocused()).toBe(false);
});
