/*
 * Checks a select whose required control starts with an empty text: first the placeholder without
 * a message, then the message after a visit that chose nothing.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { NgSelectComponent } from '@ng-select/ng-select';
import { FormSelectV3Directive } from './form-select-v3-directive';

it('shows the placeholder for an empty text, and asks for a choice once it was left', async () => {
  @Component({
    imports: [FormSelectV3Directive, NgSelectComponent, ReactiveFormsModule],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `<ng-select
      sharedFormSelectV3
      bindValue="code"
      bindLabel="name"
      placeholder="Select State"
      [items]="states"
      [formControl]="state"
    />`,
  })
  class Page {
    readonly states = [{ code: 'FL', name: 'Florida' }];
    /**
     * An empty text matches no item's `code`, and it fails `required` from the start. The message
     * is therefore held back by the missing visit, not by a valid value.
     */
    readonly state = new FormControl('', Validators.required);
  }
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(element.querySelector('.ng-select-container')!.textContent).toContain('Select State');
  expect(element.textContent).not.toContain('This field is required');

  const box = element.querySelector('input')!;
  // Both events are sent by hand, and no item is chosen between them, so the value stays empty.
  box.dispatchEvent(new Event('focus'));
  box.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect(element.querySelector('[role=alert]')!.textContent.trim()).toBe('This field is required');
});
