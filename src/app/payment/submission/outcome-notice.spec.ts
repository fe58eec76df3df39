import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OutcomeNotice } from './outcome-notice';
import type { Outcome } from './payment-handler';

const HALF_PAID: Outcome = { is: 'refused', code: 'B3', halfPaid: {} as Booking };

it.each<[string, boolean, Outcome, string]>([
  ['/tabs/booking/payment', true, HALF_PAID, 'Your trip is booked, .* later from My Trips'],
  ['/tabs/my-trips/trip/modify/payment', false, HALF_PAID, 'Your change is booked, .* later from My Trips'],
  ['/tabs/my-trips/trip/modify/payment', false, { is: 'unknown' }, 'My Trips shows what is booked'],
  ['/tabs/my-trips/trip/modify/payment', false, { is: 'refused', code: 'B36' }, 'trip has changed .* Nothing was charged\\.$'],
  // Without the aircraft's wifi there is no My Trips.
  ['/tabs/onboard-experience/payment', false, HALF_PAID, 'Your wifi is booked, .* You can pay the rest now\\.$'],
  ['/tabs/onboard-experience/payment', false, { is: 'unknown' }, 'we keep checking\\.$'],
  // The gateway refuses the login.
  ['/tabs/onboard-experience/payment', false, { is: 'refused', code: 'H1' }, 'nothing was charged. Please try again'],
])('tells on %s, for a new booking: %s, how to go on after %j', (url, isNewBooking, outcome, words) => {
  const showSticky = vi.fn();
  const providers = [
    { provide: Router, useValue: { url } },
    { provide: ErrorService, useValue: { processError: vi.fn() } },
    { provide: NotificationService, useValue: { showSticky } },
  ];
  TestBed.configureTestingModule({ providers });
  TestBed.inject(OutcomeNotice).show(outcome, isNewBooking, () => ({}));
  expect(showSticky).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(words), expect.anything());
});
