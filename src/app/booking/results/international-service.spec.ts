/*
 * Checks that a pending government approval is found on any leg, and that the banner flag outlives
 * the service instance but not a booking reset. Resetting the testing module discards the
 * services, which imitates an app restart while the stored value remains.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { anAvailability } from '../../../testing/availability';
import { journeysOf } from '../../core/model/flights/offered-journeys';
import { StoreService } from '../../core/state/store-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { InternationalService, isSubjectToGovtApproval } from './international-service';

/**
 * Injects the storage anew on each call, because the instance changes whenever the testing module
 * is reset.
 */
const stored = () => firstValueFrom(TestBed.inject(StorageService).getItem(StorageKey.GovtApprovalRequired));

it('finds the one leg that needs approval', () => {
  const legs = [{}, { legInfo: { subjectToGovtApproval: true } }];
  expect(isSubjectToGovtApproval(journeysOf(anAvailability([{}, {}], [{ legs }])))).toBe(true);
  expect(isSubjectToGovtApproval([...journeysOf(anAvailability([{}, {}])), undefined])).toBe(false);
});

it('remembers the banner until the booking is reset, even if that happens before the stored value is loaded', async () => {
  TestBed.inject(InternationalService).setGovtApprovalRequired(true);
  expect(await stored()).toBe(true);

  TestBed.resetTestingModule();
  const afterRestart = TestBed.inject(InternationalService);
  // The flag reads false until the stored value has arrived, so the test has to wait for it.
  await vi.waitFor(() => expect(afterRestart.doesBookingRequireGovBanner()).toBe(true));

  TestBed.resetTestingModule();
  // The service must exist before the reset is sent, since it subscribes in its constructor.
  // Storage still holds true from the first step. The reset sets the flag to false, and a stored
  // value that arrives later can't replace it, because only undefined gives way.
  const afterReset = TestBed.inject(InternationalService);
  TestBed.inject(StoreService).bookingResetSubject.next(null);
  expect(await stored()).toBeNull();
  expect(afterReset.doesBookingRequireGovBanner()).toBe(false);
});
