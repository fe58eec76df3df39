import { inject } from '@angular/core';
import type { PageVisits } from '../../ui/page/page-visits';
import { OnboardNetworkService } from './onboard-network-service';

/** Keeps reading the flight from the aircraft while the page is shown. */
export function followFlight({ entered$, left$ }: PageVisits) {
  const portal = inject(OnboardNetworkService);
  entered$.subscribe(() => portal.startOnboardProgressPolling());
  left$.subscribe(() => portal.stopOnboardProgressPolling());
}
