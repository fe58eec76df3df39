import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { PrimaryResourcesService } from '../../core/state/primary-resources-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import { SearchPage } from './search-page';

const airline = new TestAirline();

it.each([false, true])('leaves no open calendar behind when another tab is shown, on a wide screen: %s', async (isWide) => {
  vi.stubGlobal('matchMedia', () => ({ matches: isWide, addEventListener: vi.fn(), removeEventListener: vi.fn() }));
  TestBed.configureTestingModule({
    providers: [
      ...airline.providers,
      ...providePlatform(),
      provideIonicAngular({ animated: false }),
      provideRouter([{ path: '**', component: SearchPage }]),
      { provide: NotificationService, useValue: {} },
    ],
  });
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  const { fixture, routeDebugElement } = await RouterTestingHarness.create('/?origin=BOS&destination=DEN');
  const page = routeDebugElement!.componentInstance as SearchPage;
  const element = routeDebugElement!.nativeElement as HTMLElement;
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(element.querySelector('input')!.value).toBe('Boston'));
  [...element.querySelectorAll('button')].find((button) => button.textContent.includes('Depart'))!.click();
  const calendar = () => element.querySelector('.covers-page');
  await vi.waitFor(() => expect(calendar()).not.toBeNull());
  page.ionViewWillLeave();
  await fixture.whenStable();
  expect(calendar()).toBeNull();
});
