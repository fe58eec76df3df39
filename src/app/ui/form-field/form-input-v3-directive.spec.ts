/*
 * Checks when text boxes without a surrounding field show their errors, and where the focus goes
 * after an invalid form is submitted. `open` renders the page and hands back its inputs with two
 * helpers: `send` submits, and `wrong` lets rendering settle before it reads the messages, so a
 * change to the form can be checked right after it.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormInputV3Directive } from './form-input-v3-directive';
import { ScrollToInvalidControl } from './scroll-to-invalid-control';

/**
 * `Validators.email` accepts an empty text, so at the start only `hidden` is invalid.
 */
const aForm = () =>
  new FormGroup({
    hidden: new FormControl('', Validators.required),
    email: new FormControl('', Validators.email),
    onSubmit: new FormControl('', Validators.email),
  });

@Component({
  imports: [FormInputV3Directive, ReactiveFormsModule, ScrollToInvalidControl],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form bookingMobileScrollToInvalidControl [formGroup]="form()">
      <div style="display: none"><input formControlName="hidden" /></div>
      <input sharedFormInputV3 formControlName="email" />
      <input sharedFormInputV3 validateOnSubmit formControlName="onSubmit" />
      <button>Send</button>
    </form>
  `,
})
class Page {
  readonly form = signal(aForm());
}

async function open() {
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const inputs = [...element.querySelectorAll<HTMLInputElement>('[sharedFormInputV3]')];
  return {
    fixture,
    inputs,
    send: () => element.querySelector('button')!.click(),
    async wrong() {
      await fixture.whenStable();
      // The message has to follow its input directly. An input without one gives `undefined`,
      // which counts as false.
      return inputs.map((input) => input.nextElementSibling?.textContent?.trim() === 'Please enter a valid email address');
    },
  };
}

it('validates a field when the traveller leaves it or, with `validateOnSubmit`, when the form is submitted', async () => {
  const { inputs, send, wrong } = await open();
  for (const input of inputs) {
    input.value = 'maya';
    input.dispatchEvent(new Event('input'));
  }
  expect(await wrong()).toEqual([false, false]);
  for (const input of inputs) {
    // An element has to have the focus before `blur()` sends the event that marks its control as
    // touched.
    input.focus();
    input.blur();
  }
  expect(await wrong()).toEqual([true, false]);
  send();
  expect(await wrong()).toEqual([true, true]);
});

it('focuses the first invalid field that is visible', async () => {
  const { fixture, inputs, send } = await open();
  // The test environment has no layout.
  HTMLElement.prototype.checkVisibility = function () {
    return !this.closest('[style*=none]');
  };
  // `email` stays empty and thus valid, so `hidden` and `onSubmit` are the invalid ones. `hidden`
  // comes first but isn't visible, which leaves `inputs[1]`.
  fixture.componentInstance.form().patchValue({ onSubmit: 'maya' });
  await fixture.whenStable();
  send();
  // The focus moves only after two timers, 100 ms and then 400 ms.
  await vi.waitFor(() => expect(document.activeElement).toBe(inputs[1]));
});

it('shows no errors for a control that replaces an invalid one', async () => {
  const { fixture, inputs, wrong } = await open();
  const form = fixture.componentInstance.form();
  form.setValue({ hidden: '', email: 'maya', onSubmit: '' });
  form.markAllAsTouched();
  expect(await wrong()).toEqual([true, false]);
  const next = aForm();
  // 'liam' isn't an email address either, but the new control is untouched, so no message may
  // remain from the old one.
  next.patchValue({ email: 'liam' });
  fixture.componentInstance.form.set(next);
  expect(await wrong()).toEqual([false, false]);
  expect(inputs[0]!.value).toBe('liam');
});
