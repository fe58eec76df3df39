import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { failureOf, NO_ANSWER } from '../../core/api/failure';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { AddTripDialogData } from './add-trip-modal';
import { AddTripModal } from './add-trip-modal';

async function open() {
  const closed = new Subject<void>();
  const close = vi.fn(() => {
    closed.next();
    closed.complete();
  });
  const answers: Subject<unknown>[] = [];
  const addTripRequest = vi.fn<AddTripDialogData['addTripRequest']>(() => {
    answers.push(new Subject());
    return answers.at(-1)!;
  });
  const onSuccess = vi.fn();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogRef, useValue: { close, closed, config: {} } },
      { provide: DIALOG_DATA, useValue: { currentTrips: ['FAMILY'], addTripRequest, onSuccess } satisfies AddTripDialogData },
      { provide: NavController, useValue: {} },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(AddTripModal);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const submit = async (code: string) => {
    const field = element.querySelector('input')!;
    field.value = code;
    field.dispatchEvent(new Event('input'));
    element.querySelector('form')!.dispatchEvent(new Event('submit'));
    await fixture.whenStable();
    return shownText(element);
  };
  return { fixture, element, close, answers, addTripRequest, onSuccess, showNotification, submit };
}

it.each([
  ['', false],
  ['ABC12', false],
  ['123456', true],
  ['1234567', false],
  ['8371234567890', true],
])('accepts "%s" as a code or ticket number: %s', async (code, isTaken) => {
  const { element, addTripRequest, submit } = await open();
  const text = await submit(code);
  expect(addTripRequest.mock.calls).toEqual(isTaken ? [[code]] : []);
  if (isTaken) return;
  expect(text).toMatch(/This field is required|Should be a valid record locator or e-ticket number\./);
  await vi.waitFor(() => expect(document.activeElement).toBe(element.querySelector('input')));
});

it.each([
  ['knows no such trip', failureOf({ code: 'MT6' }), true],
  ['can’t add it at the moment', failureOf({ code: 'MT5' }), false],
  ['doesn’t answer', failureOf({ code: NO_ANSWER }), false],
])('when the airline %s, the dialog says so', async (_, failure, isBlamed) => {
  const { fixture, element, answers, showNotification, submit } = await open();
  await submit('ABC123');
  answers[0]!.error(failure);
  await fixture.whenStable();
  expect(shownText(element).includes('unable to find a matching reservation')).toBe(isBlamed);
  expect(showNotification).toHaveBeenCalledTimes(isBlamed ? 0 : 1);
});

it('adds a trip once, stays open for another try after a failure, and reports success once it has closed', async () => {
  const { close, answers, addTripRequest, onSuccess, showNotification, submit } = await open();
  await submit('FAMILY');
  expect(showNotification.mock.lastCall?.[0]).toBe('Booking already exists');
  expect(addTripRequest).not.toHaveBeenCalled();

  await submit('ABC123');
  await submit('ABC123');
  expect(addTripRequest).toHaveBeenCalledOnce();
  answers[0]!.error(new Error('no'));
  expect(await submit('ABC124')).not.toContain('unable to find');
  answers[1]!.error(new Error('no'));
  expect(close).not.toHaveBeenCalled();

  await submit('ABC125');
  answers[2]!.next({});
  expect(close).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(onSuccess).toHaveBeenCalledOnce());
});
