/*
 * Runs reads of the person and changes to stored cards against a TestAirline whose answers can
 * fail, get lost or come late. Signing in requests no person, so a test that needs cards loads
 * them first. A read asks for personKey and then, with that key, for getPerson. The tests compare
 * what the caller receives with what the store keeps, and count calls to tell a new read from a
 * reused person.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn, signOut } from '../../../testing/sign-in';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { StoreService } from '../state/store-service';
import { PersonReader } from './person-reader';
import { PersonService } from './person-service';

/**
 * Without an email, signIn picks its default traveller, whose cards end in 1111 and 4444. The
 * providers have to be configured before the first inject, because TestBed accepts no more
 * afterwards.
 */
async function start(email?: string) {
  const airline = new TestAirline();
  const pushTag = vi.fn<GoogleAnalyticsService['pushTag']>();
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: GoogleAnalyticsService, useValue: { pushTag } }] });
  await signIn(airline, email);
  const store = TestBed.inject(StoreService);
  // Looks into the store at each call. Undefined means that there is no person, unlike an empty
  // list, which would be a person without cards.
  const cards = () => store.snapshot().person?.storedPayments?.map(({ accountNumber }) => accountNumber?.slice(-4));
  return { airline, pushTag, store, cards, service: TestBed.inject(PersonService), reader: TestBed.inject(PersonReader) };
}

/**
 * A new card has no storedPaymentKey yet; a test that needs one takes it from the store after
 * adding the card.
 */
const card = (accountNumber: string) => ({
  accountName: '{"first":"Maya","last":"Kline"}',
  accountNumber,
  default: false,
  expiration: '2031-05-31',
  paymentMethodCode: 'VI',
  paymentMethodType: 'ExternalAccount',
});

it("loads a member's cards, and leaves none to the next member, who has no person", async () => {
  const { airline, service, cards } = await start();
  await firstValueFrom(service.getPerson());
  expect(cards()).toEqual(['1111', '4444']);
  signOut();
  await signIn(airline, 'ben@tavro.example');
  // The reply exists and only its person is null. For a member with a user key, a missing reply
  // would count as a failed read instead.
  expect((await firstValueFrom(service.getPerson()))?.data?.person).toBeNull();
  expect(cards()).toBeUndefined();
});

it.each(['personKey', 'getPerson'])('keeps the last person when %s fails, and reads it again before the next use', async (operation) => {
  const { airline, service, reader, store, cards } = await start();
  // Written to the subject directly, so that a person is there to lose when the very first read
  // fails.
  store.personSubject.next({ personKey: 'before' });
  await airline.trouble({ operation, status: 503 });
  const delivered = vi.fn();
  await service.getPerson().forEach(delivered);
  expect(delivered.mock.calls).toEqual([[null]]);
  expect(store.snapshot().person).toEqual({ personKey: 'before' });
  // Everybody who needs the person at the same time shares one read.
  const [one, other] = await Promise.all([firstValueFrom(reader.known()), firstValueFrom(reader.known())]);
  expect([one?.storedPayments?.length, other]).toEqual([2, one]);
  await firstValueFrom(reader.known());
  expect(cards()).toHaveLength(2);
  // One call for the failed getPerson and one shared by the two simultaneous readers. The last
  // known() is served from the store.
  expect(await airline.calls('personKey')).toHaveLength(2);
});

it('tells a member whose person was never read from one who has none', async () => {
  const { airline, service, reader } = await start();
  // Two failures cover getPerson and the first known(), which tries again by itself. The second
  // known() then succeeds.
  await airline.trouble({ operation: 'getPerson', status: 503, times: 2 });
  await firstValueFrom(service.getPerson());
  await expect(firstValueFrom(reader.known())).rejects.toThrow('could not be read');
  expect((await firstValueFrom(reader.known()))?.storedPayments).toHaveLength(2);
  signOut();
  await signIn(airline, 'ben@tavro.example');
  expect(await firstValueFrom(reader.known())).toBeNull();
  await firstValueFrom(reader.known());
  // Three calls for the first member, two of them for failed reads, and one for the second. A
  // person read as null counts as known, so the last known() sends nothing.
  expect(await airline.calls('personKey')).toHaveLength(4);
});

it('reads the person again before the next use when the answer to a change was lost', async () => {
  const { airline, service, reader, cards } = await start();
  await firstValueFrom(service.getPerson());
  await airline.trouble({ operation: 'AddStoredPayment', lost: true });
  await expect(firstValueFrom(service.addStoredPayment(card('4012888888881881')))).rejects.toThrow();
  expect(cards()).toHaveLength(2);
  // Three cards, because the new one was saved although its answer got lost. Two would mean that
  // known() had handed out the outdated person.
  expect((await firstValueFrom(reader.known()))?.storedPayments).toHaveLength(3);
});

it('requests no person without a user key', async () => {
  const { airline, service, store } = await start();
  store.userSubject.next({ ...store.snapshot().user!, pssId: null });
  // The read still has to emit: firstValueFrom rejects when a stream completes without a value.
  expect(await firstValueFrom(service.getPerson())).toBeNull();
  expect(await airline.calls('personKey')).toEqual([]);
});

it("doesn't bring back the previous traveller's cards with a late answer", async () => {
  const { airline, service, store } = await start();
  await airline.trouble({ operation: 'getPerson', late: 200 });
  const late = firstValueFrom(service.getPerson());
  // The sign-out must fall between the request and its answer, so this waits until getPerson, the
  // second query of the read, has gone out.
  await vi.waitFor(async () => expect(await airline.calls('getPerson')).toHaveLength(1));
  signOut();
  // The caller still receives the late person; only the write to the store is dropped.
  expect((await late)?.data?.person).toBeTruthy();
  expect(store.snapshot().person).toBeNull();
});

it('adds, changes and removes a card, and keeps the store up to date', async () => {
  const { service, store, cards } = await start();
  await firstValueFrom(service.getPerson());
  await firstValueFrom(service.addStoredPayment(card('4012888888881881')));
  expect(cards()).toEqual(['1111', '4444', '1881']);
  const { storedPaymentKey } = store.snapshot().person!.storedPayments![2]!;
  const request = { json: JSON.stringify({ default: true }) };
  await firstValueFrom(service.editStoredPayment({ personStoredPaymentKey: storedPaymentKey, request }));
  // The change travels as JSON text inside the request, and the store shows its effect without
  // another getPerson.
  expect(store.snapshot().person!.storedPayments!.map((each) => each.default)).toEqual([false, false, true]);
  await firstValueFrom(service.removeStoredPayment(storedPaymentKey));
  expect(cards()).toEqual(['1111', '4444']);
});

it('leaves the store unchanged when the reservation system refuses a change', async () => {
  const { service, store } = await start('luis@tavro.example');
  await firstValueFrom(service.getPerson());
  const before = store.snapshot().person!;
  const reply = await firstValueFrom(service.removeStoredPayment(before.storedPayments![1]!.storedPaymentKey));
  // A refusal arrives here as an ordinary reply with errors, so the promise resolves and callers
  // have to look at the reply.
  expect(reply.errors).toHaveLength(1);
  // Compares identity, so even replacing the person with an equal copy would fail.
  expect(store.snapshot().person).toBe(before);
});

it('never reveals the number of a refused card', async () => {
  const { airline, service, store, pushTag, cards } = await start();
  await firstValueFrom(service.getPerson());
  const number = '4000000000000036';
  await expect(firstValueFrom(service.addStoredPayment(card(number)))).rejects.toThrow('U31');
  // The exact match also proves that the event carries the refusal's code and nothing of the card.
  expect(pushTag.mock.calls).toEqual([[{ event: 'tavro_error', error_type: 'save_payment_method_failed', error_details: 'U31' }]]);
  expect(cards()).toEqual(['1111', '4444']);
  expect(airline.reports).toHaveLength(1);
  // Gathers the places where the number could remain after the call: error reports, the store and
  // both browser storages.
  const left = JSON.stringify([airline.reports, store.snapshot(), { ...localStorage }, { ...sessionStorage }]);
  expect(left).not.toContain(number);
});
