import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Booking } from '../../core/model/booking/booking';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { OutcomeNotice } from './outcome-notice';

it.each([
  ['/tabs/booking/payment', true, 'Your trip is booked, .* later from My Trips'],
  ['/tabs/my-trips/trip/modify/payment', false, 'Your change is booked, .* later from My Trips'],
  // Without the aircraft's wifi there is no My Trips.
  ['/tabs/onboard-experience/payment', false, 'Your wifi is booked, .* You can pay the rest now\\.$'],
])('tells on %s what is booked and where to pay the rest after a half payment', (url, isNewBooking, words) => {
  const showSticky = vi.fn();
  const providers = [
    { provide: Router, useValue: { url } },
    { provide: ErrorService, useValue: { processError: vi.fn() } },
    { provide: NotificationService, useValue: { showSticky } },
  ];
  TestBed.configureTestingModule({ providers });
  TestBed.inject(OutcomeNotice).show({ is: 'refused', code: 'B3', halfPaid: {} as Booking }, isNewBooking, () => ({}));
  expect(showSticky).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(words), expect.anything());
});
