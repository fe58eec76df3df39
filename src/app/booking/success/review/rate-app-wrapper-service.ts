import { Injectable } from '@angular/core';
import { RateApp } from './rate-app';

/** Asks the phone's store to ask for a review. */
@Injectable({ providedIn: 'root' })
export class RateAppWrapperService {
  requestReview(): Promise<void> {
    return RateApp.requestReview();
  }
}
