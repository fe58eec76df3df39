import { Injectable } from '@angular/core';
import { BehaviorSubject, filter } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import type { OnboardFlightInfo } from './portal-records';

/** Keeps the latest flight data from the aircraft; null on the ground, and if the aircraft can't be reached. */
@Injectable({ providedIn: 'root' })
export class WifiStore {
  readonly onboardFlightInfoSubject = new BehaviorSubject<OnboardFlightInfo | null>(null);
  readonly onboardFlightInfoNullable$ = this.onboardFlightInfoSubject.asObservable();
  readonly onboardFlightInfo$ = this.onboardFlightInfoSubject.pipe(filter(StoreService.nullUndefinedFilter));
}
