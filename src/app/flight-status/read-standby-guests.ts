import type { Observable } from 'rxjs';
import { catchError, map, of } from 'rxjs';
import { dataOf } from '../core/api/failure';
import type { MyTripsApiService } from '../core/booking/my-trips-api-service';
import type { StandbyGuest } from '../core/booking/my-trips-documents';

/** The guests waiting for a seat on a leg. Emits null if the list can't be read, because somebody may be on it. */
export const readStandbyGuests = (trips: MyTripsApiService, legKey: string): Observable<StandbyGuest[] | null> =>
  trips.getStandbyList(legKey).pipe(
    map((answer) => dataOf(answer).standbyList?.list ?? []),
    catchError(() => of(null)),
  );
