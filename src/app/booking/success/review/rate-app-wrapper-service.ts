import { Injectable } from '@angular/core';
import { RateApp } from './rate-app';

/** Requests the review prompt of the phone's app store. */
@Injectable({ providedIn: 'root' })
export class RateAppWrapperService {
  requestReview(): Promise<void> {
    return RateApp.requestReview();
  }
}
