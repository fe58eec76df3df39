import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PaymentTimer } from './payment-timer';

it.each([
  ['', true, "We're holding your price."],
  ['14:56', true, "We're holding your price."],
  ['05:01', false, 'Time left to finish.'],
  ['05:00', true, 'Hello! Your session is timing out. Please complete your purchase.'],
  ['00:09', false, 'Hello! Your session is timing out.'],
])('says with "%s" left, for a new booking: %s, "%s"', async (timeRemaining, isNewBooking, text) => {
  const bindings = [inputBinding('timeRemaining', () => timeRemaining), inputBinding('isNewBooking', () => isNewBooking)];
  const fixture = TestBed.createComponent(PaymentTimer, { bindings });
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('p')!.textContent).toBe(text);
});
