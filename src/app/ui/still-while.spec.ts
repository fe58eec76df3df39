import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StillWhile } from './still-while';

@Component({
  selector: 'app-form',
  imports: [StillWhile],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<div [appStillWhile]="isSaving()"><input /></div><button>Save</button>',
})
class Form {
  readonly isSaving = signal(false);
}

it.each([
  ['gives the focus back to the field that had it', false, 'INPUT'],
  ['leaves the focus where the traveller has moved it', true, 'BUTTON'],
])('takes no input during a save, and then %s', async (_, movesOn, focused) => {
  const fixture = TestBed.createComponent(Form);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const input = element.querySelector('input')!;
  input.focus();
  fixture.componentInstance.isSaving.set(true);
  await fixture.whenStable();
  expect(element.querySelector('div')!.inert).toBe(true);
  // Browsers do this by themselves.
  input.blur();
  if (movesOn) element.querySelector('button')!.focus();
  fixture.componentInstance.isSaving.set(false);
  await fixture.whenStable();
  expect([element.querySelector('div')!.inert, document.activeElement!.tagName]).toEqual([false, focused]);
});
