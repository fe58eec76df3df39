import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { TabName } from '../../core/navigation/tab-name';
import { TabsService } from '../../core/navigation/tabs-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import { SearchPage } from './search-page';

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      providePlatform(),
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      provideRouter([{ path: '**', component: SearchPage }]),
      { provide: NotificationService, useValue: {} },
    ],
  });
});

it.each([false, true])('closes the calendar when another tab is shown, on a wide screen: %s', async (isWide) => {
  vi.stubGlobal('matchMedia', () => ({ matches: isWide, addEventListener: vi.fn(), removeEventListener: vi.fn() }));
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

it('keeps a half-filled search while the traveller visits another tab, but not when they follow a link', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener: vi.fn(), removeEventListener: vi.fn() }));
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  const harness = await RouterTestingHarness.create('/?origin=BOS');
  const page = harness.routeDebugElement!.componentInstance as SearchPage;
  const [from, to] = (harness.routeDebugElement!.nativeElement as HTMLElement).querySelectorAll('input');
  page.ionViewWillEnter();
  await vi.waitFor(() => expect(from!.value).toBe('Boston'));
  to!.click();
  await harness.fixture.whenStable();
  document.querySelector<HTMLElement>('[role=option][id$=DEN]')!.click();
  const visitAgain = async () => {
    page.ionViewWillLeave();
    page.ionViewWillEnter();
    await new Promise((resolve) => setTimeout(resolve));
    await harness.fixture.whenStable();
    return [from!.value, to!.value];
  };
  expect(await visitAgain()).toEqual(['Boston', 'Denver']);
  await harness.navigateByUrl('/?origin=LAX');
  expect(await visitAgain()).toEqual(['Los Angeles', '']);
});

it('can be opened by pressing its tab on a later page of the booking', () => {
  const tabs = TestBed.inject(TabsService);
  // The traveller reached that page through a link, then pressed the tab.
  tabs.selectedTab.next(TabName.Booking);
  tabs.selectedTab.next(TabName.Booking);
  vi.useFakeTimers();
  TestBed.createComponent(SearchPage);
  // RxJS throws errors from subscribers asynchronously.
  expect(() => vi.runOnlyPendingTimers()).not.toThrow();
});
