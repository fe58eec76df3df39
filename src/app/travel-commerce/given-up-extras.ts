import { inject, Injector } from '@angular/core';
import { filter } from 'rxjs';
import type { SelectedExtras } from '../core/analytics/ecommerce/selected-extras';
import { StoreService } from '../core/state/store-service';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';

/**
 * When a traveller chooses other flights, the hotel and the car for the former ones are gone. This says so once the new flights are sold,
 * because the traveller can't add others before. Call it before the hotel's and the car's services are created, which forget them.
 */
export function tellOfGivenUp(chosen: SelectedExtras) {
  const { bookingReset$, booking$ } = inject(StoreService);
  const injector = inject(Injector);
  let givenUp: string[] = [];
  let close: (() => unknown) | undefined;

  bookingReset$.subscribe((why) => {
    if (why === 'replaced') {
      if (chosen.getHotel()) givenUp.push('hotel');
      if (chosen.getCar()) givenUp.push('rental car');
      return;
    }
    givenUp = [];
    close?.();
    close = undefined;
  });
  booking$.pipe(filter(({ journeys }) => journeys.length > 0 && givenUp.length > 0)).subscribe(() => {
    const [were, them] = givenUp.length > 1 ? ['were', 'them'] : ['was', 'it'];
    const text = `Your ${givenUp.join(' and ')} ${were} part of the trip that you changed. You can add ${them} again under Extras.`;
    givenUp = [];
    const notifications = injector.get(NotificationService);
    const shown = notifications.showSticky(text, { type: NotificationType.Warning });
    close = () => shown.then((toast) => notifications.dismiss(toast));
  });
}
