import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { PendingCommit } from '../../core/booking/pending-commit';
import { IdentityState } from '../../core/identity/identity-state';
import type { User } from '../../core/model/account';
import { MobileBookingRoutes, MobileModifyRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { LostGuests } from './lost-guests';
import { MemberTraces } from './member-traces';

const maya = { companionId: 'maya', firstName: 'Maya' };
const clara = { companionId: '-1', firstName: 'Clara' };
const ENTER_AGAIN = 'Your login has ended. Please enter your guests again.';

/** What the traveller is doing as the login ends: nothing with a trip, choosing one, or paying on this page. */
type Doing = 'nothing' | 'choosing' | MobileBookingRoutes.Payment | MobileModifyRoutes.Payment;

it.each<[string, object[], Doing, 'refused' | undefined, string[]]>([
  ['tells travellers to enter their guests again after a refused login', [maya, clara], 'nothing', 'refused', [ENTER_AGAIN]],
  ['says nothing to travellers who have entered only themselves', [maya, { ...clara, firstName: '' }], 'nothing', 'refused', []],
  ['leaves it to the message about the ended session if there is a booking', [maya, clara], 'choosing', 'refused', []],
  ['says nothing to travellers who log out', [maya, clara], 'nothing', undefined, []],
  ['says nothing to travellers who have just paid for these guests', [maya, clara], MobileBookingRoutes.Payment, 'refused', []],
  ['tells travellers who have just paid for another trip', [maya, clara], MobileModifyRoutes.Payment, 'refused', [ENTER_AGAIN]],
])('%s', async (_, guests, doing, why, told) => {
  const showSticky = vi.fn<NotificationService['showSticky']>(() => Promise.resolve({ toastId: 1 }));
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      provideRouter([{ path: '**', children: [] }]),
      { provide: NotificationService, useValue: { showSticky } },
    ],
  });
  const store = TestBed.inject(StoreService);
  TestBed.inject(MemberTraces).follow();
  TestBed.inject(LostGuests).followRefusals();
  const state = TestBed.inject(IdentityState);
  state.hasLogin = true;
  state.setSignedIn();
  writeSession(StorageKey.PassengerForms, guests);
  store.userSubject.next({ profile: { id: 'maya' } } as User);
  if (doing !== 'nothing') store.bookingSubject.next(aBooking());
  if (doing.startsWith('/')) {
    await TestBed.inject(Router).navigateByUrl(doing);
    store.commitUnderWay.next(true);
    TestBed.inject(PendingCommit).keep(`commit:0:${Date.now()}`, {}, { kind: 'payment' });
    store.bookingCommittedSubject.next(true);
    store.commitUnderWay.next(false);
  }

  await state.endLogin(why);
  expect(sessionStorage.getItem(StorageKey.PassengerForms)).toBeNull();
  expect(showSticky.mock.calls.map(([text]) => text)).toEqual(told);
});
