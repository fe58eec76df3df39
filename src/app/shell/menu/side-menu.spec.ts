/*
 * Renders the whole app frame and checks that the side menu is absent until SideMenuOpening asks
 * for it. It then checks that the menu opens itself once and lists the online entries.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../testing/airline';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { provideIdentity } from '../../core/identity/provide-identity';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import { Frame } from '../frame';
import { SideMenuOpening } from './side-menu-opening';

it('loads the side menu only when something opens it', async () => {
  TestBed.configureTestingModule({
    imports: [Frame],
    providers: [
      new TestAirline().providers,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      provideIdentity(),
      providePlatform(),
      new TestFlags().provider,
      { provide: NotificationService, useValue: {} },
    ],
  });
  await TestBed.compileComponents();
  // Set up before the frame exists, so that no call is missed. The menu is not really opened, only
  // the request is recorded.
  const open = vi.spyOn(TestBed.inject(MenuController), 'open').mockResolvedValue(true);
  const frame = TestBed.createComponent(Frame);
  await frame.whenStable();
  // A function, because the element appears only later and has to be looked up afresh.
  const menu = () => (frame.nativeElement as HTMLElement).querySelector<HTMLElement>('app-side-menu');
  expect(menu()).toBeNull();
  TestBed.inject(SideMenuOpening).isWanted.set(true);
  // The menu's code is loaded at this point, which can take longer than the one second that
  // waitFor allows by default.
  await vi.waitFor(() => expect(open).toHaveBeenCalledExactlyOnceWith('first'), 4000);
  expect(shownText(menu()!)).toContain('Book Flight Status Tavro Easy ® Visa ® TavroPoints Info & FAQs');
});
