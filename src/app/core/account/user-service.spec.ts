/*
 * Runs `UserService` against a simulated airline and checks both the replies and the requests that
 * the airline received. Each test gets its own airline and signs in first, so the store holds a
 * user before the service is called. The tests cover when the store may change, what goes into the
 * input, and what a refusal leaves in the reports.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn, signOut } from '../../../testing/sign-in';
import { StoreService } from '../state/store-service';
import { UserService } from './user-service';

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const service = TestBed.inject(UserService);
  const user = await signIn(airline);
  return { airline, service, user, store: TestBed.inject(StoreService) };
}

// Each row gives the title, the `updateStore` flag and the seat expected in the store. The reply
// has 'aisle' both times; 'window' is the seat from the sign-in, which must survive when the flag
// is false.
it.each([
  ['updates the profile in the store on request', true, 'aisle'],
  ['leaves the store unchanged otherwise', false, 'window'],
])('%s', async (_, updateStore, seat) => {
  const { service, user, store } = await start();
  const reply = await firstValueFrom(service.updateProfile({ id: user.profile.id, seat: 'aisle' }, updateStore));
  expect(reply.data?.updateProfile?.profile).toMatchObject({ firstName: 'Maya', seat: 'aisle' });
  expect(store.snapshot().user).toEqual({ ...user, profile: { ...user.profile, seat } });
});

it("keeps a late answer out of the next member's account", async () => {
  const { airline, service, user, store } = await start();
  await airline.trouble({ operation: 'updateProfile', late: 300 });
  const late = firstValueFrom(service.updateProfile({ id: user.profile.id, seat: 'aisle' }, true));
  // Waits until the request has reached the airline. If the sign-out came earlier, the test might
  // not cover an answer that is still on its way.
  await vi.waitFor(async () => expect(await airline.calls('updateProfile')).toHaveLength(1));
  signOut();
  const noah = await signIn(airline, 'noah@tavro.example');
  await late;
  // Compares by identity, so even an equal copy of the new user, written by the late answer, would
  // fail here.
  expect(store.snapshot().user).toBe(noah);
});

it('sends a guardian’s consent only when it is given, with the email address of the login', async () => {
  const { airline, service, user, store } = await start();
  // The account email is taken from the login's claims in the store, not from the user, so the
  // claims must be set before the first call.
  store.userProfileSubject.next({ email: 'maya@tavro.example' });
  const profile = { id: user.profile.id };
  await firstValueFrom(service.updateProfile(profile));
  await firstValueFrom(service.updateProfile(profile, false, { consent: true, email: 'mum@tavro.example' }));
  const [without, given] = (await airline.calls('updateProfile')).map(
    ({ body }) => (body as { variables: { input: object } }).variables.input,
  );
  expect(without).not.toHaveProperty('guardianConsent');
  expect(given).toMatchObject({ accountEmail: 'maya@tavro.example', guardianConsent: { consent: true, email: 'mum@tavro.example' } });
});

// A refusal with a code rejects the observable and is reported once. The report must not repeat
// the numbers that were sent in the profile.
it('reports a refused profile without phone and traveller number', async () => {
  const { airline, service, user } = await start();
  await airline.trouble({ operation: 'updateProfile', code: 'U9', message: 'No.' });
  const phoneNumbers = [{ number: '6175550187', phoneType: 'Mobile' }];
  const travelDocuments = [{ number: 'TT1234567', documentTypeCode: 'K' }];
  await expect(firstValueFrom(service.updateProfile({ id: user.profile.id, phoneNumbers, travelDocuments }))).rejects.toThrow('U9');
  expect(airline.reports).toHaveLength(1);
  expect(airline.reportsText).not.toMatch(/6175550187|TT1234567/);
});

it('verifies the traveller, changes preferences, links a card and requests a password reset', async () => {
  const { airline, service, user, store } = await start();
  store.userProfileSubject.next({ email: 'maya@tavro.example' });
  expect((await firstValueFrom(service.verifyPersonalInfo())).data?.verifyPersonalInfo).toEqual({ errorCode: null, errorMessage: null });
  await firstValueFrom(service.updatePreferences({ smsMarketing: true, emailMarketing: false }));
  const { data } = await firstValueFrom(service.getPreferences());
  // SMS marketing was requested as true but reads back as 'PENDING', while email marketing returns
  // as the boolean that was sent.
  expect(data?.communicationPreferences?.preferences).toMatchObject({
    smsMarketing: 'PENDING',
    smsOperations: 'ENABLED',
    emailMarketing: false,
  });
  await expect(firstValueFrom(service.linkCardAccount('2200000040'))).rejects.toThrow('U40');
  // The link was refused with U40, but the request still went out, so its input can be checked:
  // the card's account is merged from, the traveller's own is merged into.
  expect((await airline.calls('mergeLoyaltyAccount'))[0]?.body).toMatchObject({
    operationName: 'MergeLoyaltyAccount',
    variables: { input: { memberIdFrom: '2200000040', memberIdTo: user.customerProgramNumber } },
  });
  expect(await firstValueFrom(service.resetPassword())).toBe("We've just sent you an email to reset your password.");
  expect((await airline.calls('dbconnections/change_password'))[0]?.body).toEqual({
    clientId: 'sandbox-client-id',
    email: 'maya@tavro.example',
    connection: 'sandbox-travellers',
  });
});
