import { outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalLayout } from './modal-layout';

it("doesn't pin the buttons to the bottom while the keyboard is open", async () => {
  const fixture = TestBed.createComponent(ModalLayout);
  await fixture.whenStable();
  const isPinned = () => (fixture.nativeElement as HTMLElement).querySelector('footer')!.classList.contains('sticky');
  expect(isPinned()).toBe(true);
  window.dispatchEvent(new Event('keyboardWillShow'));
  await fixture.whenStable();
  expect(isPinned()).toBe(false);
  window.dispatchEvent(new Event('keyboardDidHide'));
  await fixture.whenStable();
  expect(isPinned()).toBe(true);
});

it('reports that it was closed, even outside a modal', async () => {
  const cancelled = vi.fn();
  const fixture = TestBed.createComponent(ModalLayout, { bindings: [outputBinding('modalCancelled', cancelled)] });
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[aria-label=Close]')!.click();
  expect(cancelled).toHaveBeenCalledTimes(1);
});
