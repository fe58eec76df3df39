import { Injectable } from '@angular/core';
import { BehaviorSubject, filter } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import type { OnboardFlightInfo } from './portal-records';

/** Holds what the aircraft last told of its flight; null on the ground, and when it can't be reached. */
@Injectable({ providedIn: 'root' })
export class WifiStore {
  readonly onboardFlightInfoSubject = new BehaviorSubject<OnboardFlightInfo | null>(null);
  readonly onboardFlightInfoNullable$ = this.onboardFlightInfoSubject.asObservable();
  readonly onboardFlightInfo$ = this.onboardFlightInfoSubject.pipe(filter(StoreService.nullUndefinedFilter));
}
