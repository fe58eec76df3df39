/*
 * Runs the apply service against a simulated airline, with spies in place of analytics and
 * notifications. Each test begins with `start`, which signs a member in and records the placement
 * states and the latest decision. `prepare` then takes the offer from prescreen to the finished
 * parameters, and `decide` posts an answer to the bank's page using the parameters left on the
 * offer, so it has to come after `prepare`.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, switchMap } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { PersonService } from '../../core/account/person-service';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { StorageService } from '../../platform/storage/storage-service';
import { BarclaysApplyService } from './barclays-apply-service';
import { BarclaysStorageKey, PostbackDecision, PrescreenAcceptanceCode } from './offer-model';

const { ACCEPT, DECLINE } = PrescreenAcceptanceCode;

async function start() {
  const airline = new TestAirline();
  const pushTag = vi.fn<(tag: object) => void>();
  const showNotification = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: GoogleAnalyticsService, useValue: { pushTag } },
      { provide: NotificationService, useValue: { showNotification } },
    ],
  });
  await signIn(airline);
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  const store = TestBed.inject(StoreService);
  const service = TestBed.inject(BarclaysApplyService);
  const offer = service.checkoutOffer;
  const states: string[] = [];
  // The service's own offer has to change after this subscription before a first state arrives,
  // because the offer's change stream has no initial value.
  service.checkoutPlacementState$.subscribe((state) => states.push(state));
  let decision: PostbackDecision | null = null;
  service.postbackDecision$.subscribe((value) => (decision = value));
  // Each step feeds the next: the prescreen answer goes into the attributes, the gateway signs
  // those, and its result becomes the parameters. `offer` is the service's shared checkout offer
  // throughout.
  const prepare = () =>
    firstValueFrom(
      service.fetchPrescreen('IPS-50K').pipe(
        switchMap((answer) => service.initPostInAttributes(answer, offer)),
        switchMap((attributes) => service.fetchPostIn(attributes)),
        switchMap((result) => service.initPostInParams(result, offer)),
      ),
    );
  /** Makes this decision on the bank's own page. */
  const decide = (answer: string) => {
    // Base64 can contain `+`, `/` and `=`. Without the URI encoding a `+` in the query would be
    // read as a space.
    const encoded = encodeURIComponent(btoa(JSON.stringify(offer.postInParams)));
    const body = new URLSearchParams({ decision: answer });
    return fetch(`${airline.environment.barclaysConfig.redirectUrl}?encoded=${encoded}`, { method: 'POST', body });
  };
  return { airline, store, service, offer, states, pushTag, showNotification, prepare, decide, decision: () => decision };
}

it('passes a preapproved member on with the data signed by the gateway, and reports once what became of the offer', async () => {
  const { airline, store, service, offer, states, prepare } = await start();
  // The cent above 412 is there for the rounding: the requested amount goes up to the next whole
  // dollar, 413.
  store.bookingSubject.next({ breakdown: { totalAmount: 412.01 }, passengers: [], journeys: [] } as unknown as Booking);
  const params = await prepare();
  expect(params).toMatchObject({ reqAmt: '413', offerId: 'IPS-50K', sessionState: 'CHECKOUT' });
  expect([!!params.signature, !!params.prescreenId, states.at(-1)]).toEqual([true, true, 'PREAPPROVED_APPLY']);
  const send = (code: PrescreenAcceptanceCode) => firstValueFrom(service.sendPrescreenCapture(code, offer));
  // The offer isn't visible yet, so nothing is sent and nothing is marked as sent. That is why a
  // later DECLINE still goes out.
  expect(await send(DECLINE)).toBeNull();
  offer.change({ isOfferVisible: true });
  // The second DECLINE starts while the first is still under way and is dropped, because the mark
  // is set before the request. ACCEPT has a mark of its own.
  await Promise.all([send(DECLINE), send(DECLINE), send(ACCEPT)]);
  await send(ACCEPT);
  const codes = (await airline.calls('PreScreenCapture')).map(({ body }) => (body as { variables: { input: object } }).variables.input);
  expect(codes).toEqual([DECLINE, ACCEPT].map((acceptanceCode) => ({ prescreenId: params.prescreenId, acceptanceCode })));
});

it('waits for the decision, loads the new card, and forgets everything at logout', async () => {
  const { store, service, offer, pushTag, prepare, decide, decision } = await start();
  await prepare();
  const asked = firstValueFrom(service.waitForApplicationComplete());
  await decide('A');
  const cards = (await asked)?.data?.person?.storedPayments?.map(({ paymentMethodCode }) => paymentMethodCode);
  expect([decision(), cards]).toEqual([PostbackDecision.Approved, expect.arrayContaining(['VB'])]);
  expect(pushTag).toHaveBeenCalledWith(
    expect.objectContaining({ event: 'barclays_application', application_status: 'APPROVED', prescreen_approved: 'TRUE' }),
  );
  store.onLogOutSubject.next();
  // The reset itself saves the emptied offer, so the null expected from the storage below also
  // proves that the removal comes after it.
  expect([decision(), offer.offerId]).toEqual([null, '']);
  expect(await firstValueFrom(TestBed.inject(StorageService).getItem(BarclaysStorageKey.CHECKOUT_OFFER))).toBeNull();
});

it('lets a member apply again after a failed application', async () => {
  const { service, offer, states, showNotification, prepare, decide } = await start();
  await prepare();
  await decide('BA21');
  // The failure is caught inside the status request, so the caller gets null instead of an error.
  // The effects show in the placement and the dropped prescreen id.
  expect(await firstValueFrom(service.fetchPostbackStatus())).toBeNull();
  expect([states.at(-1), offer.values.prescreenId]).toEqual(['APPLY', null]);
  expect(showNotification).toHaveBeenCalledOnce();
});
