import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { DomSanitizer } from '@angular/platform-browser';
import { CheckboxV2Component } from './checkbox-v2-component';
import { FormCheckboxV3 } from './form-checkbox-v3';

it('shows the error of a required checkbox that the traveller left unticked', async () => {
  @Component({
    imports: [FormCheckboxV3, ReactiveFormsModule],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `
      <shared-form-checkbox-v3 [errorMap]="{ required: 'Please accept the rules' }">
        <input id="rules" type="checkbox" [formControl]="control" />
        <label for="rules">I accept the rules</label>
      </shared-form-checkbox-v3>
    `,
  })
  class Page {
    readonly control = new FormControl(false, Validators.requiredTrue);
  }
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const alert = () => element.querySelector('[role=alert]')!.textContent.trim();
  expect(alert()).toBe('');

  element.querySelector('input')!.dispatchEvent(new Event('focusin', { bubbles: true }));
  element.querySelector('input')!.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect(alert()).toBe('Please accept the rules');

  element.querySelector('label')!.click();
  await fixture.whenStable();
  expect(alert()).toBe('');
});

it.each([
  { disableExtraContentClick: false, ticks: [true, false] },
  { disableExtraContentClick: true, ticks: [true] },
])('changes when the label and then the content beside it are pressed: $ticks', async ({ disableExtraContentClick, ticks }) => {
  @Component({
    imports: [CheckboxV2Component],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `
      <shared-checkbox-v2 [labelText]="text" [checked]="checked()" [disableExtraContentClick]="disabled" (isChecked)="take($event)">
        <i>i</i>
      </shared-checkbox-v2>
    `,
  })
  class Page {
    readonly text = inject(DomSanitizer).bypassSecurityTrustHtml('I agree to the <b>rules</b>');
    readonly disabled = disableExtraContentClick;
    readonly checked = signal(false);
    readonly taken: boolean[] = [];
    take(checked: boolean) {
      this.checked.set(checked);
      this.taken.push(checked);
    }
  }
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.querySelector('b')!.click();
  await fixture.whenStable();
  element.querySelector('i')!.click();
  await fixture.whenStable();
  expect(fixture.componentInstance.taken).toEqual(ticks);
  expect(element.querySelector('b')).not.toBeNull();
});

it('shows text from outside as text', async () => {
  const fixture = TestBed.createComponent(CheckboxV2Component);
  fixture.componentRef.setInput('labelText', '<img src=x onerror=alert(1)>');
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('img')).toBeNull();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('<img src=x onerror=alert(1)>');
});
