import { inject, Injectable } from '@angular/core';
import { timeout } from 'rxjs';
import { AircraftNetwork } from '../../platform/network/aircraft-network';
import { GroundLink } from './ground-link';
import { OnboardNetworkService } from './onboard-network-service';

/** The app's first page waits for this answer. */
const ANSWER_LIMIT_MILLIS = 5000;

/** Knows whether the phone is on board, and whether the aircraft is connected to the airline. */
@Injectable({ providedIn: 'root' })
export class OnboardAircraftNetwork extends AircraftNetwork {
  private readonly portal = inject(OnboardNetworkService);
  private readonly ground = inject(GroundLink);

  override getFlight() {
    return this.portal.getOnboardProgressInfo();
  }

  override isServiceAvailable() {
    return this.ground.isAvailable().pipe(timeout(ANSWER_LIMIT_MILLIS));
  }
}
