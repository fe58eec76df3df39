import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { TabName } from '../../core/navigation/tab-name';
import { TabsService } from '../../core/navigation/tabs-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import { SearchPage } from './search-page';

it('opens when its tab is pressed on a page further on', () => {
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      providePlatform(),
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      provideRouter([]),
      { provide: NotificationService, useValue: {} },
    ],
  });
  const tabs = TestBed.inject(TabsService);
  // That page was come to by a link, and then the tab was pressed.
  tabs.selectedTab.next(TabName.Booking);
  tabs.selectedTab.next(TabName.Booking);
  vi.useFakeTimers();
  TestBed.createComponent(SearchPage);
  // What fails in a stream is thrown a moment later.
  expect(() => vi.runOnlyPendingTimers()).not.toThrow();
});
