/*
 * Runs the passport page against a simulated airline, from the scan or the typed text to the
 * requests sent and the data committed. start opens the page with a fake scanner and returns
 * helpers that show the requests, the analytics events and the read-only fields. Tests that need
 * an earlier passport store and sometimes verify it through the services, then read the trip again
 * before they look at the page. Where such preparation sends requests of its own, they are counted
 * first and cut off from the comparison.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { lastValueFrom, of } from 'rxjs';
import { recordEvents } from '../../../testing/recorded-events';
import { travelAbroad } from '../../../testing/travel-abroad';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PassengerService } from '../../core/guests/passenger-service';
import { typedDate } from '../../core/model/forms/typed-date';
import { DAY } from '../../core/model/time/time-lengths';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { CheckInDataAccessService } from '../flow/check-in-data-access-service';
import type { ScannedPassport } from '../passport-scanner/passport-scan-service';
import { PassportScanService } from '../passport-scanner/passport-scan-service';
import { PassportScannerService } from '../passport-scanner/passport-scanner-service';
import { PassportPage } from './passport-page';
import type { PassportValues } from './passport-writes';
import { passportDocument, passportValues } from './passport-writes';

/**
 * Has no country of birth, so after a scan that field is left for the guest to fill in.
 */
const passport: ScannedPassport = {
  givenNames: 'HANA MARIA',
  surname: 'SATO',
  gender: 'Female',
  dateOfBirth: '03/14/1988',
  nationality: 'USA',
  number: '512345678',
  expirationDate: '05/01/2033',
  issuedBy: 'USA',
};

/**
 * The scanner hands out the given object itself, so a test can change its contents between two
 * scans.
 */
async function start(scan: { data: ScannedPassport | null; manualEntry: boolean } = { data: passport, manualEntry: false }) {
  const { sent, provider } = recordEvents();
  TestBed.configureTestingModule({
    providers: [
      { provide: PassportScanService, useValue: { supported: () => Promise.resolve(true), hasCamera: () => Promise.resolve(true) } },
      { provide: PassportScannerService, useValue: { openPassportScanner: () => of(scan) } },
    ],
  });
  TestBed.overrideProvider(GoogleAnalyticsService, provider as { useValue: unknown });
  const page = await travelAbroad(PassportPage, '/passport?paxKey=P1&infant=false');
  const { airline, element } = page;
  // The button depends on the camera check, which answers asynchronously, so the tests may press
  // it only after this wait.
  await vi.waitFor(() => page.button('Scan Passport with Camera'));
  // Keeps the requests that matter for saving, in the order they were sent. The first match
  // belongs to the opening of the page and is dropped.
  const written = async () =>
    (await airline.calls())
      .map(({ operation }) => operation)
      .filter((name) => /^(verifyDocument|invalidateDocument|addPassengerDetails|bookingRetrieve)$/.test(name ?? ''))
      .slice(1);
  const events = () => sent.filter(({ event }) => event === 'passport_scan_edit').map(({ event_detail }) => event_detail);
  // Looks at input elements alone. Gender and the countries aren't among them, so a fully locked
  // form gives five values.
  const locked = () => [...element.querySelectorAll<HTMLInputElement>('input[readonly]')].map(({ value }) => value);
  return { ...page, written, events, locked };
}

it('fills the form from a scan, leaves missing fields editable, and has the passport verified', async () => {
  const { press, choose, locked, written, events, shown, readCommitted, button, element } = await start();
  await press('Scan Passport with Camera');
  expect(element.textContent).toContain('Passport Scanned');
  expect(locked()).toEqual(['HANA MARIA', 'SATO', '03/14/1988', '512345678', '05/01/2033']);
  // The country of birth is still missing, and an invalid form can't be sent.
  expect(button('Save and Return').disabled).toBe(true);

  await choose('Birth Country', 'Japan');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  // The first request gives the guest the passport's nationality.
  expect(await written()).toEqual(['addPassengerDetails', 'addPassengerDetails', 'verifyDocument', 'bookingRetrieve']);
  // A field that the scan left empty counts as changed once the guest has filled it in.
  expect(events()).toEqual(['changed_fields:birthCountry']);
  // The given names are split into first and middle name, and the three-letter USA of the scan is
  // stored as US.
  expect((await readCommitted()).passengers[0]!.value.travelDocuments).toEqual([
    expect.objectContaining({ name: { first: 'HANA', middle: 'MARIA', last: 'SATO' }, birthCountry: 'JP', nationality: 'US' }),
  ]);
});

it('keeps the typed values after a refusal, and leaves them out of error reports', async () => {
  const { press, choose, type, written, told, airline, labelled, shown, button } = await start();
  await press('Scan Passport with Camera');
  await choose('Birth Country', 'Japan');
  await press('Edit Information');
  // Seven digits are too few, as a number needs eight or nine.
  await type('Passport Number', '5987654');
  expect(button('Save and Return').disabled).toBe(true);
  // The space at the end isn't counted, so these nine digits are valid, but the field keeps the
  // text as it was typed.
  await type('Passport Number', '598765432 ');
  // Affects a single request: the second attempt below goes through without another change.
  await airline.trouble({ operation: 'addPassengerDetails', code: 'X1' });
  await press('Save and Return');
  await vi.waitFor(() => expect(told).toEqual(['An error occurred while updating your Guest information. Please try again later.']));
  expect(labelled('Passport Number').value).toBe('598765432 ');
  // Number, surname and year of birth stand for the personal data that must stay out of the
  // reports.
  expect(airline.reportsText).not.toMatch(/598765432|SATO|1988/);

  // The guest has changed the scanned values, so the passport isn't sent for verification.
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  // One of the three is the refused request, and the second attempt sends two more. No
  // verifyDocument follows, because editing has released the lock.
  expect(await written()).toEqual([...Array<string>(3).fill('addPassengerDetails'), 'bookingRetrieve']);
});

it('focuses the given names when the guest prefers to type', async () => {
  const { press, labelled, type, element } = await start({ data: null, manualEntry: true });
  await press('Scan Passport with Camera');
  await vi.waitFor(() => expect(document.activeElement).toBe(labelled('Given Names')));
  // The given names and the birthday are still empty and don't count as different, so the warning
  // speaks of the name alone.
  await type('Surname', 'Kim');
  expect(element.textContent).toContain("The name on your passport doesn't match your booking.");
});

/** Gives Hana this passport, as if she had entered it earlier. */
async function storePassport(change: Partial<PassportValues> = {}) {
  // Later parts win: the scan's values replace the empty ones, two-letter codes replace its
  // three-letter ones, and the test's own change comes last.
  const stored = { ...passportValues(undefined), ...passport, nationality: 'US', birthCountry: 'JP', issuedBy: 'US', ...change };
  const details = { passengerKey: 'P1', info: { nationality: 'US' }, travelDocuments: [passportDocument(stored)] };
  await lastValueFrom(TestBed.inject(PassengerService).addPassengerDetails(details));
}

/**
 * Fetches the booking again, so that the page receives what a test has stored behind its back.
 */
const readTrip = () => lastValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: 'ABROAD', lastName: 'Sato' }));

it('opens a verified passport read-only, and withdraws the verification before it saves changes', async () => {
  const { element, locked, press, type, written, shown, journeyKey } = await start();
  await storePassport();
  // Without this step the passport would be stored but not verified, and the form would open
  // unlocked.
  await lastValueFrom(TestBed.inject(CheckInDataAccessService).verifyDocument(journeyKey, 'P1', false, 'P'));
  await readTrip();
  await vi.waitFor(() => expect(locked()).toHaveLength(5));
  expect(element.textContent).toContain('Passport Scanned');

  // Storing and verifying have sent requests of their own. Counting them here leaves just those of
  // the page for the comparison.
  const before = (await written()).length;
  await press('Edit Information');
  await type('Surname', 'Kim');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  // The verification has to go first, as it was given for the old surname.
  expect((await written()).slice(before)).toEqual(['invalidateDocument', 'addPassengerDetails', 'bookingRetrieve']);
});

// No customer number is set here, so the person at the page doesn't count as a member of the
// booking.
it('shows a stranger only the end of a stored number, and sends the whole one with the fields that changed', async () => {
  const { element, labelled, press, type, shown, readCommitted, button } = await start();
  await storePassport();
  await readTrip();
  await vi.waitFor(() => expect(labelled('Passport Number').value).toBe('••••••678'));
  // This has nine characters, but it is covered text that differs from what the form showed, so it
  // can't be a number somebody typed.
  await type('Passport Number', '••••••679');
  expect(element.textContent).toContain('Passport number should be 8-9 characters');
  expect(button('Save and Return').disabled).toBe(true);

  // With the original covered text back in place, the field is valid again and stands for the
  // stored number.
  await type('Passport Number', '••••••678');
  await type('Expiration Date', '06/30/2034');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  const [stored] = (await readCommitted()).passengers[0]!.value.travelDocuments!;
  // The covered characters must not have reached the airline, though they were in the field when
  // it was sent.
  expect(passportValues(stored)).toMatchObject({ number: '512345678', expirationDate: '06/30/2034' });
});

const notValid = 'This passport isn’t valid on the day of your flight. Please use another one.';
/** Valid today, but not when Hana flies in some weeks. */
const tomorrow = typedDate(new Date(Date.now() + DAY));

it('says at once that a verified passport ends before the flight, and takes only another one in its place', async () => {
  const { element, labelled, type, press, button, locked, written, shown, journeyKey } = await start();
  await storePassport({ expirationDate: tomorrow });
  await lastValueFrom(TestBed.inject(CheckInDataAccessService).verifyDocument(journeyKey, 'P1', false, 'P'));
  // The day of the first journey is the one that the expiration date is measured against.
  const { departure } = (await readTrip()).data!.booking!.journeys[0]!.designator;
  await vi.waitFor(() => expect(element.textContent).toContain(notValid));
  // The verification doesn't lock an expired passport, and its number is gone because another
  // passport has another one.
  expect([locked(), labelled('Passport Number').value]).toEqual([[], '']);
  const before = (await written()).length;
  // The flight back is a week later.
  await type('Expiration Date', typedDate(departure));
  // A passport that ends on the very day of departure is accepted. The button stays disabled
  // because the number is still empty.
  expect([element.textContent.includes(notValid), button('Save and Return').disabled]).toEqual([false, true]);
  await type('Passport Number', '598765432');
  await type('Expiration Date', tomorrow);
  // A new number doesn't help as long as the date is too early.
  expect([element.textContent.includes(notValid), button('Save and Return').disabled]).toEqual([true, true]);
  await type('Expiration Date', '05/01/2033');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  // The old passport was verified before it expired for this trip, so that is withdrawn although
  // the guest entered a different one.
  expect((await written()).slice(before)).toEqual(['invalidateDocument', 'addPassengerDetails', 'bookingRetrieve']);
});

it('asks for another passport after a scan of one that ends before the flight, and doesn’t have it verified', async () => {
  const { element, labelled, press, choose, type, locked, button, written, events, shown } = await start({
    data: { ...passport, expirationDate: tomorrow },
    manualEntry: false,
  });
  await press('Scan Passport with Camera');
  expect(element.textContent).toContain(notValid);
  expect([locked(), labelled('Passport Number').value]).toEqual([[], '']);
  // The focus moves after the next rendering, hence the wait.
  await vi.waitFor(() => expect(document.activeElement).toBe(labelled('Expiration Date')));
  await choose('Birth Country', 'Japan');
  await type('Expiration Date', '05/01/2033');
  // The valid date isn't enough, since the number of the expired passport was cleared and a new
  // one is required.
  expect(button('Save and Return').disabled).toBe(true);

  await type('Passport Number', '598765432');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  // The form wasn't locked after this scan, so the passport counts as typed and verifyDocument is
  // missing.
  expect(await written()).toEqual(['addPassengerDetails', 'addPassengerDetails', 'bookingRetrieve']);
  // The number is listed because it is compared with the scanned one, not with the field that was
  // emptied after the scan.
  expect(events()).toEqual(['changed_fields:birthCountry,number,expirationDate']);
});

it('takes a valid passport that is scanned after one that ends before the flight', async () => {
  // Spreading the passport makes a copy, so the change below doesn't reach the constant that the
  // other tests share.
  const scan = { data: { ...passport, number: '498765432', expirationDate: tomorrow }, manualEntry: false };
  const { element, press, locked } = await start(scan);
  await press('Scan Passport with Camera');
  // Turns the next scan into one of the valid passport, because the fake scanner still holds this
  // object.
  Object.assign(scan.data, passport);
  await press('Scan Passport with Camera');
  // The second scan must undo what the first one left behind: the open fields, the empty number
  // and the released lock.
  expect(locked()).toEqual(['HANA MARIA', 'SATO', '03/14/1988', '512345678', '05/01/2033']);
  expect(element.textContent).not.toContain(notValid);
});

it('shows a member of the trip the whole stored number', async () => {
  const { labelled } = await start();
  // Set before the trip is read again, because the form looks up the customer number while it
  // works out which number to show.
  TestBed.inject(StoreService).customerNumberSubject.next((await readTrip()).data!.booking!.passengers[0]!.value.customerNumber!);
  await storePassport();
  await readTrip();
  await vi.waitFor(() => expect(labelled('Passport Number').value).toBe('512345678'));
});

it('focuses the name of the next guest once it has loaded that guest’s passport', async () => {
  const { element } = await start();
  const router = TestBed.inject(Router);
  // Changes just the passenger key in the address, as going on to the next guest does.
  await router.navigateByUrl(router.url.replace('P1', 'P2'));
  await vi.waitFor(() => expect(element.querySelector('h2')?.textContent.trim()).toBe('Ken Sato'));
  expect(document.activeElement).toBe(element.querySelector('h2'));
});

it('keeps a corrected nationality when only the passport’s expiration date changes', async () => {
  const { labelled, press, type, shown, readCommitted } = await start();
  await storePassport();
  // Differs on purpose from the US nationality in the stored passport. If saving copied the
  // passport's nationality again, CN would be lost.
  const info = { nationality: 'CN', residentCountry: 'US' };
  await lastValueFrom(TestBed.inject(PassengerService).addPassengerDetails({ passengerKey: 'P1', isInfant: false, info }));
  await readTrip();
  await vi.waitFor(() => expect(labelled('Expiration Date').value).toBe('05/01/2033'));
  await type('Expiration Date', '06/30/2034');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  const { travelDocuments, info: saved } = (await readCommitted()).passengers[0]!.value;
  // The new date has arrived, and the guest's own details are the same as before.
  expect([passportValues(travelDocuments![0]).expirationDate, saved]).toMatchObject(['06/30/2034', info]);
});

it('gives the guest the passport’s nationality, and asks everybody about the destination’s requirements again', async () => {
  const { press, choose, written, shown, readCommitted, journeyKey } = await start({
    data: { ...passport, nationality: 'CHN' },
    manualEntry: false,
  });
  // Gives the page a verification to withdraw, since otherwise there would be nothing to see of it
  // in the requests.
  await lastValueFrom(TestBed.inject(CheckInDataAccessService).verifyDocument(journeyKey, 'P1', false, 'AD'));
  const before = (await written()).length;
  await press('Scan Passport with Camera');
  await choose('Birth Country', 'China');
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  // Checks the first and the last request and leaves open how many lie between them.
  const [withdrawn, ...saved] = (await written()).slice(before);
  expect([withdrawn, saved.at(-1)]).toEqual(['invalidateDocument', 'bookingRetrieve']);
  // The scanned CHN is stored as CN, while the country of residence isn't touched by the passport.
  expect((await readCommitted()).passengers[0]!.value.info).toMatchObject({ nationality: 'CN', residentCountry: 'US' });
});
