/*
 * Runs the real booking routes with a stubbed agency service, to show that pressing a second
 * agency link drops the booking that the first one started.
 */
import { provideLocationMocks } from '@angular/common/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Observable } from 'rxjs';
import { OtaService } from '../../booking/search/travel-agency/ota-service';
import { provideStoredBooking } from '../../core/booking/provide-stored-booking';
import { provideConfig } from '../../core/config/provide-config';
import { sandboxEnvironment } from '../../core/config/sandbox-environment';
import { NotificationService } from '../../platform/notifications/notification-service';
import { bookingTabRoutes } from './booking-tab-routes';

it('books the flights of the travel agency’s link that was pressed last, even while an earlier link’s trip is shown', async () => {
  const underWay = new Set<unknown>();
  // The observable never emits or completes, so a booking stays under way until its subscriber
  // lets go. Only then does the teardown remove its flight from the set.
  const startOTABooking: OtaService['startOTABooking'] = ({ outbound }) =>
    new Observable(() => {
      underWay.add(outbound);
      return () => underWay.delete(outbound);
    });
  TestBed.configureTestingModule({
    providers: [
      provideLocationMocks(),
      provideRouter(bookingTabRoutes),
      provideConfig(sandboxEnvironment('http://airline.example')),
      provideStoredBooking(),
      { provide: OtaService, useValue: { startOTABooking } },
      { provide: NotificationService, useValue: {} },
    ],
  });
  // The two links differ only in `outbound`. By default Angular doesn't run guards again when just
  // the query parameters change, so the second link relies on the seats route's
  // `runGuardsAndResolvers`.
  const search = 'origin=DEN&destination=LAS&beginDate=2027-06-11&passengers=%7B%22types%22:%5B%5D%7D&product=Qira&sourceOrganization=ota';
  for (const outbound of ['Q3214', 'Q3216']) {
    await TestBed.inject(Router).navigateByUrl(`/seats?${search}&outbound=${outbound}`);
    // Waits, since the booking may start after the navigation has ended. In the second round the
    // set must hold Q3216 alone, which fails if Q3214 was never cancelled.
    await vi.waitFor(() => expect([...underWay]).toEqual([outbound]));
  }
});
