import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { IdentityState } from '../../core/identity/identity-state';
import type { User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { LostGuests } from './lost-guests';
import { MemberTraces } from './member-traces';

const maya = { companionId: 'maya', firstName: 'Maya' };
const clara = { companionId: '-1', firstName: 'Clara' };
const ENTER_AGAIN = 'Your login has ended. Please enter your guests again.';

it.each<[string, object[], boolean, 'refused' | undefined, string[]]>([
  ['tells travellers to enter their guests again after a refused login', [maya, clara], false, 'refused', [ENTER_AGAIN]],
  ['says nothing to travellers who have entered only themselves', [maya, { ...clara, firstName: '' }], false, 'refused', []],
  ['leaves it to the message about the ended session if there is a booking', [maya, clara], true, 'refused', []],
  ['says nothing to travellers who log out', [maya, clara], false, undefined, []],
])('%s', async (_, guests, hasBooking, why, told) => {
  const showSticky = vi.fn<NotificationService['showSticky']>(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({
    providers: [new TestAirline().providers, provideRouter([]), { provide: NotificationService, useValue: { showSticky } }],
  });
  const store = TestBed.inject(StoreService);
  TestBed.inject(MemberTraces).follow();
  TestBed.inject(LostGuests).followRefusals();
  const state = TestBed.inject(IdentityState);
  state.hasLogin = true;
  state.setSignedIn();
  writeSession(StorageKey.PassengerForms, guests);
  store.userSubject.next({ profile: { id: 'maya' } } as User);
  if (hasBooking) store.bookingSubject.next(aBooking());

  await state.endLogin(why);
  expect(sessionStorage.getItem(StorageKey.PassengerForms)).toBeNull();
  expect(showSticky.mock.calls.map(([text]) => text)).toEqual(told);
});
