import { Location } from '@angular/common';
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { of } from 'rxjs';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { LiveChat } from '../../platform/chat/live-chat';
import { NetworkService } from '../../platform/network/network-service';
import { CORRECTION } from './page-history';
import { TopNavbar } from './top-navbar';
import { WifiBooking } from './wifi-booking';

interface State {
  connected?: boolean;
  signedIn?: boolean | null;
  inputs?: Record<string, unknown>;
  bindings?: ReturnType<typeof outputBinding>[];
}

async function start({ connected = true, signedIn = false, inputs = {}, bindings = [] }: State) {
  const analytics = { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() };
  const navigation = { pop: vi.fn(), back: vi.fn(), navigateBack: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: AnalyticsService, useValue: analytics },
      { provide: NavController, useValue: navigation },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected }) } },
      { provide: LiveChat, useValue: { unreadCount$: of(3), openChat: vi.fn() } },
    ],
  });
  TestBed.inject(StoreService).authenticatedSubject.next(signedIn);
  const all = [...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)), ...bindings];
  const fixture = TestBed.createComponent(TopNavbar, { bindings: all });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return { analytics, navigation, element, fixture, back: () => element.querySelector<HTMLElement>('[aria-label=Back]')!.click() };
}

it.each<[string, State, string]>([
  ['signed out and online', {}, 'Log\u00a0In'],
  ['signed out and offline', { connected: false }, ''],
  ['not known yet to be signed in or out', { signedIn: null }, ''],
  ['signed in', { signedIn: true }, ''],
  ['signed in, with the chat', { signedIn: true, inputs: { showChat: true } }, '3'],
  ['signed out, with the chat', { inputs: { showChat: true } }, ''],
])('shows the right action at its end when %s', async (_, state, shown) => {
  const { element } = await start(state);
  expect(element.querySelector('.end')!.textContent.trim()).toBe(shown);
});

it('always shows the trip with wifi on board, if there is one, and lets the traveller remove it', async () => {
  const activeBookingPnr = signal<string | undefined>('ABC123');
  const clearBooking = vi.fn(() => activeBookingPnr.set(undefined));
  TestBed.configureTestingModule({ providers: [{ provide: WifiBooking, useValue: { activeBookingPnr, clearBooking } }] });
  const { element, fixture } = await start({ connected: false });
  const end = element.querySelector('.end')!;
  expect(end.textContent).toContain('ABC123');
  end.querySelector('button')!.click();
  await fixture.whenStable();
  expect(clearBooking).toHaveBeenCalledOnce();
  expect(end.textContent.trim()).toBe('');
});

it('lets a page handle the back button itself, and still reports the press', async () => {
  const pressed = vi.fn();
  const { analytics, navigation, back } = await start({
    inputs: { showBackButton: true, defaultHref: '/tabs/home' },
    bindings: [outputBinding('backAction', pressed)],
  });
  back();
  expect(pressed).toHaveBeenCalledOnce();
  expect(navigation.navigateBack).not.toHaveBeenCalled();
  expect(analytics.sendClickEvent).toHaveBeenCalledWith('go_back', 'click');
});

it('goes to the default page if the visit began on this page, otherwise back in the history', async () => {
  const { navigation, back } = await start({ inputs: { showBackButton: true, defaultHref: '/tabs/home' } });
  const history = vi.spyOn(TestBed.inject(Location), 'getState').mockReturnValue({ navigationId: 2, ɵrouterPageId: 0 });
  back();
  expect(navigation.navigateBack).toHaveBeenCalledExactlyOnceWith('/tabs/home', { replaceUrl: true });
  history.mockReturnValue({ navigationId: 3, ɵrouterPageId: 1 });
  back();
  expect(navigation.back).toHaveBeenCalledOnce();
});

it('goes back to the summary from a page that was opened to correct something', async () => {
  const { navigation, back } = await start({ inputs: { showBackButton: true, defaultHref: '/tabs/home' } });
  vi.spyOn(TestBed.inject(Location), 'getState').mockReturnValue({ navigationId: 4, ɵrouterPageId: 3, ...CORRECTION });
  back();
  expect(navigation.back).toHaveBeenCalledOnce();
  expect(navigation.pop).not.toHaveBeenCalled();
});
