import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { firstValueFrom, map } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { nameGuests } from '../../../testing/name-guests';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { SpecialAssistanceComponent } from './special-assistance';
import { SpecialAssistanceService } from './special-assistance-service';

/** Two guests with a flight out that takes no service animals, and a flight back that takes no oxygen concentrators either. */
async function open() {
  const airline = new TestAirline();
  const showSticky = vi.fn<(text: string) => Promise<unknown>>(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [airline.providers, { provide: AnalyticsService, useValue: {} }, { provide: NotificationService, useValue: { showSticky } }],
  });
  const out = await findJourney({});
  const back = await findJourney({ origin: 'LAS', destination: 'DEN', firstDay: 60 });
  const { booking } = await sellTrip({ journeys: [out, back] });
  const requests = TestBed.inject(SsrService);
  const ask = requests.getSsrAvailability.bind(requests);
  vi.spyOn(requests, 'getSsrAvailability').mockImplementation((wish) =>
    ask(wish).pipe(
      map((answer) => {
        const closed = [['SVAN'], ['SVAN', 'PPOC']];
        answer.data!.ssrAvailability!.journeySsrs.forEach(
          (each, i) => (each.ssrs = each.ssrs.filter((ssr) => !closed[i]!.includes(ssr.ssrCode))),
        );
        return answer;
      }),
    ),
  );
  await nameGuests();
  const [ann] = getPassengerKeysFromBooking(booking) as [string];
  const fixture = TestBed.createComponent(SpecialAssistanceComponent, {
    bindings: [inputBinding('parentForm', () => new FormGroup({})), inputBinding('passengerKey', () => ann)],
  });
  const lines = async () => {
    await fixture.whenStable();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll('p')].map(({ textContent }) => textContent.trim());
  };
  return { ann, lines, showSticky, service: TestBed.inject(SpecialAssistanceService), store: TestBed.inject(StoreService) };
}

it('requests for all new flights what a guest had on the old one, and names what they don’t take', async () => {
  const { ann, lines, showSticky, service, store } = await open();
  const kept = ['WCHR', 'SVAN', 'PPOC'].map((ssrCode) => ({ ssrCode, ssrKey: 'old', journeyKey: 'the old flight' }));
  service.init(false, { [ann]: kept });
  const saves = service.saveAssistanceSsrs(store.snapshot().booking!);
  // The guests' names are written first.
  await vi.waitFor(() => expect(service.state()).toBe('ready'));
  await firstValueFrom(saves);
  const { booking } = store.snapshot();
  expect(booking!.journeys.map(({ journeyKey }) => getSsrs(booking, { journeyKeys: [journeyKey] }).map(({ ssrCode }) => ssrCode))).toEqual([
    ['WCHR', 'PPOC'],
    ['WCHR'],
  ]);
  expect(await lines()).toEqual([
    'Requested: Mobility Support, Portable Oxygen Concentrator',
    'Not available online for your new flights: Service Animal. Please contact Guest Support.',
    'Not available online for LAS to DEN: Portable Oxygen Concentrator. Please contact Guest Support.',
  ]);

  // The page hadn't loaded them yet when the traveller pressed its button.
  const told =
    'Not available online: Service Animal for Ada on your new flights; Portable Oxygen Concentrator for Ada on LAS to DEN. Please contact Guest Support.';
  expect(showSticky.mock.calls.map(([text]) => text)).toEqual([told]);
  await firstValueFrom(service.saveAssistanceSsrs(booking!));
  expect(showSticky).toHaveBeenCalledOnce();

  // Another person takes the guest's place.
  service.removeAllSpecialAssistanceSsrs(ann);
  expect(await lines()).toEqual([]);
});

it('keeps a different note for each flight when it shows them', async () => {
  const { ann, lines, service, store } = await open();
  const load = async () => {
    service.init();
    await vi.waitFor(() => expect(service.state()).toBe('ready'));
    await lines();
  };
  const notes = () => service.ssrsToSave()[ann]!.map(({ note }) => note);
  await load();
  const offers = service.getRequests(ann, 'MEDA').map((offer, i) => ({ ...offer, note: ['Insulin', 'Aisle chair'][i] }));
  await firstValueFrom(service.addSsrsToBooking(offers));
  await load();
  expect(notes()).toEqual(['Insulin', 'Aisle chair']);
  expect(service.hasUnsavedChanges(store.snapshot().booking!)).toBe(false);
});
