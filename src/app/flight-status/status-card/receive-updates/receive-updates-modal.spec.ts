import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { StatusService } from '../../../core/flight-status/status-service';
import type { Journey } from '../../../core/model/booking/booking';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import type { ReceiveUpdatesData } from './receive-updates-modal';
import { ReceiveUpdatesModal } from './receive-updates-modal';

async function open() {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: NotificationService, useValue: { showNotification } }] });
  const [found] = await firstValueFrom(TestBed.inject(StatusService).getTripInformationSearch({ flightNumber: '101' }));
  // Two flights with the same number.
  const [segment] = found!.journey.segments;
  const journey: Journey = { ...found!.journey, segments: [segment!, { ...segment!, segmentKey: 'second' }] };
  const data: ReceiveUpdatesData = { journey, stationInformation: {} };
  const ref = TestBed.inject(DialogService).open(ReceiveUpdatesModal, { data });
  const closed = vi.fn();
  ref.closed.subscribe(closed);
  const dialog = ref.overlayRef.overlayElement;
  const box = (index: number) => dialog.querySelectorAll<HTMLInputElement>('input[type=checkbox]')[index]!;
  await TestBed.inject(ApplicationRef).whenStable();
  const email = dialog.querySelector<HTMLInputElement>('input[type=email]')!;
  const submit = (address: string) => {
    email.value = address;
    email.dispatchEvent(new Event('input'));
    dialog.querySelector('form')!.dispatchEvent(new Event('submit'));
  };
  const told = () => showNotification.mock.calls.map(([text]) => text);
  return { airline, dialog, box, email, submit, told, closed };
}

const operation = 'enrollOneTimeTravelNotification';

it('asks which updates the traveller wants', async () => {
  const { airline, dialog, submit } = await open();
  submit('maya@tavro.example');
  await vi.waitFor(() => expect(dialog.textContent).toContain('You must select at least one notification type'));
  expect(await airline.calls(operation)).toEqual([]);
});

it('signs up for each flight of the journey', async () => {
  const { airline, box, submit, told, closed } = await open();
  [0, 1].forEach((index) => box(index).click());
  submit('maya@tavro.example');
  await vi.waitFor(() => expect(closed).toHaveBeenCalledOnce());
  const text = "You've subscribed to departure & arrival updates for Flight Q3101. Check your inbox for a confirmation email.";
  expect(told()).toEqual([text, text]);
  const inputs = (await airline.calls(operation)).map(({ body }) => (body as { variables: { input: object } }).variables.input);
  expect(inputs).toHaveLength(2);
  expect(inputs[0]).toMatchObject({ delayTypes: [0, 1], deliveryEmail: 'maya@tavro.example', origin: 'BOS', flightNumber: '101' });
});

it('stays open for another try when the request is refused', async () => {
  const { airline, box, email, submit, told, closed } = await open();
  await airline.trouble({ operation, code: 'MT20', times: 2 });
  box(1).click();
  submit('maya@tavro.example');
  await vi.waitFor(() => expect(told()).toEqual(['Unable to subscribe to arrival updates for Flight Q3101 at this time.']));
  await vi.waitFor(() => expect(email.value).toBe(''));
  expect(closed).not.toHaveBeenCalled();
});
