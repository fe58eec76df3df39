import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { ContactsService } from '../../core/account/contacts-service';
import { keepTickedCompanions } from '../../core/guests/ticked-companions';
import { TabName } from '../../core/navigation/tab-name';
import { TabsService } from '../../core/navigation/tabs-service';
import { StoreService } from '../../core/state/store-service';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import type { ModifySearchData } from './modify/modify-search-modal';
import { ModifySearchModal } from './modify/modify-search-modal';
import { SearchPage } from './search-page';

const trip = { origin: 'BOS', destination: 'DEN', beginDate: '', endDate: null, passengers: { types: [] } };

const airline = new TestAirline();
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      providePlatform(),
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      provideRouter([
        { path: 'modify', component: ModifySearchModal },
        { path: '**', component: SearchPage },
      ]),
      { provide: DialogRef, useValue: { config: {} } },
      { provide: DIALOG_DATA, useValue: { initialRequest: trip, pastSearches: [] } satisfies ModifySearchData },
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

it('keeps a half-filled search when a login page replaces the app, but only once, and not after a log-out', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener: vi.fn(), removeEventListener: vi.fn() }));
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  const harness = await RouterTestingHarness.create();
  const start = async (link = '') => {
    await harness.navigateByUrl('/modify');
    const page = await harness.navigateByUrl(`/${link}`, SearchPage);
    page.ionViewWillEnter();
    await new Promise((resolve) => setTimeout(resolve));
    await harness.fixture.whenStable();
    return [...harness.routeNativeElement!.querySelectorAll('input')].slice(0, 2).map(({ value }) => value);
  };
  TestBed.inject(StoreService).authenticatedSubject.next(false);
  const filledIn = ['Boston', 'Denver'];
  expect(await start('?origin=BOS&destination=DEN')).toEqual(filledIn);
  window.dispatchEvent(new Event('pagehide'));
  expect(await start()).toEqual(filledIn);
  expect(await start()).toEqual(['', '']);

  await start('?origin=BOS&destination=DEN');
  TestBed.inject(StoreService).onLogOutSubject.next();
  window.dispatchEvent(new Event('pagehide'));
  expect(await start()).toEqual(['', '']);
});

it.each([
  ['a new search with the member alone', false, 'Maya Kline'],
  ['the change of a search with the guests of its trip', true, 'Noah Bennett'],
])('begins %s', async (_, isChange, picked) => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener: vi.fn(), removeEventListener: vi.fn() }));
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  await signIn(airline);
  const { data } = await firstValueFrom(TestBed.inject(ContactsService).getAllSavedContacts());
  keepTickedCompanions(data!.savedContacts!.companions!.filter(({ firstName }) => firstName === 'Noah'));
  const harness = await RouterTestingHarness.create(`/${isChange ? 'modify' : ''}?origin=BOS&destination=DEN`);
  const page = harness.routeDebugElement!.componentInstance as SearchPage | ModifySearchModal;
  const element = harness.routeDebugElement!.nativeElement as HTMLElement;
  if (page instanceof SearchPage) page.ionViewWillEnter();
  const press = async (selector: string) => {
    element.querySelector<HTMLElement>(selector)!.click();
    await harness.fixture.whenStable();
  };
  await vi.waitFor(() => press('[aria-controls^=guests][aria-disabled=false][aria-expanded=false]'));
  await vi.waitFor(() => press('.companions-head'));
  expect(element.querySelector('label:has(:checked)')!.textContent.trim()).toBe(picked);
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
