import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { signIn } from '../../../../testing/sign-in';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { ChangeAcceptance } from './change-acceptance';
import { NOT_ACCEPTED, SelfServableReason } from './self-servable-info';

async function start(recordLocator: string) {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [airline.providers, { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } }],
  });
  await signIn(airline, 'nora@tavro.example');
  const trip = { recordLocator, bookingKey: Buffer.from(recordLocator).toString('hex') };
  const acceptance = TestBed.inject(ChangeAcceptance);
  const told = () => showNotification.mock.calls.map(([text]) => text);
  return { airline, told, trip, acceptance, acceptOpenCase: () => firstValueFrom(acceptance.acceptOpenCase(trip)) };
}

it.each([
  ['NEWDAY', 'resolveScheduleChanges', "You've accepted schedule changes for your booking #NEWDAY"],
  ['CARWTS', 'selfResolveDelayedFlight', "You've accepted delays for your booking #CARWTS"],
])('accepts the open changes of booking %s only once', async (locator, operation, text) => {
  const { airline, told, acceptOpenCase } = await start(locator);
  await acceptOpenCase();
  await acceptOpenCase();
  expect(told()).toEqual([text]);
  expect(await airline.calls(operation)).toHaveLength(1);
});

it('treats a change as accepted when only the answer was lost', async () => {
  const { airline, told, trip, acceptance } = await start('NEWDAY');
  await airline.trouble({ operation: 'resolveScheduleChanges', lost: true });
  await firstValueFrom(acceptance.accept(trip, SelfServableReason.ScheduleChanged));
  expect(told()).toEqual(["You've accepted schedule changes for your booking #NEWDAY"]);
});

it('tries once more, and informs the traveller if the change is still not accepted', async () => {
  const { airline, told, acceptOpenCase } = await start('CARWTS');
  await airline.trouble({ operation: 'selfResolveDelayedFlight', status: 500, times: 2 });
  await expect(acceptOpenCase()).rejects.toThrow();
  expect(told()).toEqual([NOT_ACCEPTED]);
  await acceptOpenCase();
  expect(told()).toHaveLength(2);
});
