import { TestBed } from '@angular/core/testing';
import { map } from 'rxjs';
import { SelfServableReason } from '../app/core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../app/core/model/booking/request-codes';
import { TripReader } from '../app/trips/trip/trip-reader';

/** From now on, every trip is read as one for which the airline offers a refund. */
export function offerRefund() {
  const reader = TestBed.inject(TripReader);
  const read = reader.addStatus.bind(reader);
  const offer = { selfServableReason: SelfServableReason.Delayed, selfServableChoices: [SelfServableChoice.REFUND], scheduleChanges: [] };
  vi.spyOn(reader, 'addStatus').mockImplementation((trip) => read(trip).pipe(map((known) => ({ ...known, selfServableInfo: offer }))));
  return offer;
}
