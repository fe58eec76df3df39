/*
 * Drives the Google Pay button from a small host component and records what it emits, in order, in
 * one shared list. The start function replaces Google's global and the payment service with fakes,
 * and returns handles to press the button and to close its sheet with a chosen outcome. The list
 * and the static flag outlive a test, so both are reset before each one.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GooglePayButton } from './google-pay-button';
import type { GooglePayOutcome } from './google-pay-service';
import { GooglePayService } from './google-pay-service';

const heard: unknown[] = [];

@Component({
  imports: [GooglePayButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div
      sharedGooglePayButton
      [totalDue]="99.9"
      [mayStart]="mayStart"
      (paymentInitiated)="hear('initiated')"
      (paymentSuccess)="hear($event)"
      (cardUnsupported)="hear('unsupported')"
      (paymentError)="hear($event)"
      (sheetClosed)="hear('closed')"
    ></div>
  `,
})
class Place {
  /**
   * Static, so that a test can change it without the component instance. The function below reads
   * it at each call, so a change counts from the next press.
   */
  static mayStart = true;
  mayStart = () => Place.mayStart;
  hear = (what: unknown) => void heard.push(what);
}

beforeEach(() => {
  heard.length = 0;
  Place.mayStart = true;
});

const info = { token: 'T' } as Extract<GooglePayOutcome, { status: 'success' }>['info'];

class PaymentsClient {
  createButton({ onClick }: { onClick: () => void }) {
    return Object.assign(document.createElement('button'), { onclick: onClick });
  }
}

function start() {
  vi.stubGlobal('google', { payments: { api: { PaymentsClient } } });
  const [isGooglePayReady, isScriptLoaded] = [signal(true), signal(false)];
  // Holds the resolvers of the open sheets. A payment stays pending until close takes the oldest
  // one and gives it an outcome.
  const sheets: ((outcome: GooglePayOutcome) => void)[] = [];
  const initiatePayment = vi.fn(() => new Promise<GooglePayOutcome>((resolve) => sheets.push(resolve)));
  const checkReadyToPay = () => Promise.resolve(true);
  const useValue = { isGooglePayReady, isScriptLoaded, initiatePayment, checkReadyToPay, environment: 'TEST' };
  TestBed.configureTestingModule({ providers: [{ provide: GooglePayService, useValue }] });
  const fixture = TestBed.createComponent(Place);
  const buttons = () => (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  const press = () => buttons()[0]!.click();
  const close = async (outcome: GooglePayOutcome) => {
    sheets.shift()!(outcome);
    await fixture.whenStable();
  };
  return { fixture, isGooglePayReady, isScriptLoaded, initiatePayment, buttons, press, close };
}

it('shows one button once Google’s script has loaded', async () => {
  const { fixture, isGooglePayReady, isScriptLoaded, buttons } = start();
  await fixture.whenStable();
  expect(buttons()).toHaveLength(0);
  // Readiness goes true, false, true, so the directive's effect asks for a button twice. Only one
  // may appear.
  for (const isReady of [true, false, true]) {
    isScriptLoaded.set(true);
    isGooglePayReady.set(isReady);
    await fixture.whenStable();
  }
  expect(buttons()).toHaveLength(1);
});

it('opens one sheet at a time, and another once that has closed', async () => {
  const { fixture, isScriptLoaded, initiatePayment, press, close } = start();
  isScriptLoaded.set(true);
  await fixture.whenStable();
  press();
  // The first sheet is still pending, so this press must be dropped without a second call or a
  // second 'initiated'.
  press();
  expect(initiatePayment.mock.calls).toEqual([[{ totalDue: 99.9 }]]);
  await close({ status: 'cancelled' });
  // Taking the entries out with splice leaves the last expectation with only the two later sheets.
  expect(heard.splice(0)).toEqual(['initiated', 'closed']);
  press();
  await close({ status: 'unsupported-card' });
  press();
  await close({ status: 'success', info });
  expect(heard).toEqual(['initiated', 'unsupported', 'closed', 'initiated', info, 'closed']);
});

it('opens no sheet while a payment may not start', async () => {
  const { fixture, isScriptLoaded, initiatePayment, press } = start();
  Place.mayStart = false;
  isScriptLoaded.set(true);
  await fixture.whenStable();
  press();
  // Not even 'initiated' is heard, because mayStart is asked before anything is emitted.
  expect([initiatePayment.mock.calls, heard]).toEqual([[], []]);
});
