import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { anAvailability } from '../../../testing/availability';
import { StoreService } from '../../core/state/store-service';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { InternationalService } from './international-service';

const stored = () => firstValueFrom(TestBed.inject(StorageService).getItem(StorageKey.GovtApprovalRequired));

it('asks for the banner when one leg of many needs approval, and remembers it until the booking is reset', async () => {
  const service = TestBed.inject(InternationalService);
  const legs = [{}, { legInfo: { subjectToGovtApproval: true } }];
  service.syncGovtApprovalFromAvailability(anAvailability([{}, {}], [{ legs }]));
  expect(service.doesBookingRequireGovBanner()).toBe(true);
  expect(await stored()).toBe(true);

  TestBed.resetTestingModule();
  const afterRestart = TestBed.inject(InternationalService);
  await vi.waitFor(() => expect(afterRestart.doesBookingRequireGovBanner()).toBe(true));

  TestBed.inject(StoreService).bookingResetSubject.next();
  expect(afterRestart.doesBookingRequireGovBanner()).toBe(false);
  expect(await stored()).toBeNull();
});
