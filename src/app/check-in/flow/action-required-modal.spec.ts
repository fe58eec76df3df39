import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, Subject } from 'rxjs';
import { recordEvents } from '../../../testing/recorded-events';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ActionRequiredModal } from './action-required-modal';
import { CheckInDataAccessService } from './check-in-data-access-service';

async function open(removeBookingFromWatchlist: () => unknown) {
  TestBed.configureTestingModule({
    providers: [
      recordEvents().provider,
      provideIonicAngular({ animated: false }),
      { provide: CheckInDataAccessService, useValue: { removeBookingFromWatchlist } },
      { provide: NotificationService, useValue: {} },
    ],
  });
  const closed: unknown[] = [];
  TestBed.inject(DialogService)
    .open(ActionRequiredModal, { data: { recordLocator: 'WATCHD' } })
    .closed.subscribe((result) => closed.push(result));
  const dialog = document.querySelector('shared-feature-my-trips-action-required-modal')!;
  const button = (text: string) => [...dialog.querySelectorAll('button')].find((each) => each.textContent.trim() === text)!;
  await vi.waitFor(() => expect(button('Continue with Check-in').disabled).toBe(true));
  dialog.querySelectorAll<HTMLElement>('input[type=checkbox]').forEach((box) => box.click());
  await vi.waitFor(() => expect(button('Continue with Check-in').disabled).toBe(false));
  button('Continue with Check-in').click();
  return { closed, close: () => button('Close').click() };
}

it('closes as acknowledged once the airline has recorded it', async () => {
  const { closed } = await open(() => of({}));
  await vi.waitFor(() => expect(closed).toEqual([true]));
});

it('closes as not acknowledged when the traveller closes it before the airline has answered', async () => {
  const { closed, close } = await open(() => new Subject());
  close();
  await vi.waitFor(() => expect(closed).toEqual([undefined]));
});
