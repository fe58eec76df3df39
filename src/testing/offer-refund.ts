import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { SelfServableReason } from '../app/core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../app/core/booking/self-service/self-serve-api-service';
import { SelfServableChoice } from '../app/core/model/booking/request-codes';
import { StoreService } from '../app/core/state/store-service';

/** From now on, the airline offers the member a refund for every trip. */
export function offerRefund() {
  const offer = { selfServableReason: SelfServableReason.Delayed, selfServableChoices: [SelfServableChoice.REFUND], scheduleChanges: [] };
  const read = vi.spyOn(TestBed.inject(SelfServeApiService), 'getBookingSelfServableInfo');
  read.mockImplementation((keys) => of(new Map(keys.map((key) => [key, offer]))));
  TestBed.inject(StoreService).authenticatedSubject.next(true);
  return offer;
}
