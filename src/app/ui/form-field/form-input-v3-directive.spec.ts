import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormInputV3Directive } from './form-input-v3-directive';
import { ScrollToInvalidControl } from './scroll-to-invalid-control';

@Component({
  imports: [FormInputV3Directive, ReactiveFormsModule, ScrollToInvalidControl],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form bookingMobileScrollToInvalidControl [formGroup]="form">
      <input sharedFormInputV3 formControlName="atOnce" />
      <input sharedFormInputV3 validateOnBlur formControlName="onBlur" />
      <input sharedFormInputV3 validateOnSubmit formControlName="onSubmit" />
      <button>Send</button>
    </form>
  `,
})
class Page {
  readonly form = new FormGroup({
    atOnce: new FormControl('', Validators.email),
    onBlur: new FormControl('', Validators.email),
    onSubmit: new FormControl('', Validators.email),
  });
}

it('shows the messages of each field from its own moment on', async () => {
  const fixture = TestBed.createComponent(Page);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const inputs = [...element.querySelectorAll('input')];
  const wrong = async () => {
    await fixture.whenStable();
    return inputs.map((input) => input.nextElementSibling?.textContent?.trim() === 'Please enter a valid email address');
  };
  expect(await wrong()).toEqual([false, false, false]);
  for (const input of inputs) {
    input.value = 'maya';
    input.dispatchEvent(new Event('input'));
  }
  expect(await wrong()).toEqual([true, false, false]);
  for (const input of inputs) {
    input.focus();
    input.blur();
  }
  expect(await wrong()).toEqual([true, true, false]);

  element.querySelector('button')!.click();
  expect(await wrong()).toEqual([true, true, true]);
  await vi.waitFor(() => expect(document.activeElement).toBe(inputs[0]));
});

it('judges what stood in a field from the start once the form is sent', async () => {
  const fixture = TestBed.createComponent(Page);
  fixture.componentInstance.form.setValue({ atOnce: 'maya', onBlur: 'maya', onSubmit: 'maya' });
  await fixture.whenStable();
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const wrong = () => [...element.querySelectorAll('input')].map((input) => input.getAttribute('aria-invalid') === 'true');
  expect(wrong()).toEqual([false, false, false]);
  element.querySelector('button')!.click();
  await fixture.whenStable();
  expect(wrong()).toEqual([false, false, true]);
});
