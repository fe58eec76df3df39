import { ApplicationRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { of, Subject } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { aBooking } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { shownText } from '../../../../testing/shown-text';
import { BookingDataService } from '../../../core/booking/booking-data-service';
import { TRIP_CHANGED } from '../../../core/booking/news-of';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { TripReceiptService } from '../../receipt/trip-receipt-service';
import { ManageTripService } from '../manage-trip-service';
import { ReceiptActions } from './receipt-actions';
import { TripReceipts } from './trip-receipts';

const showNotification = vi.fn<NotificationService['showNotification']>().mockResolvedValue({ toastId: 7 });
const dismiss = vi.fn<NotificationService['dismiss']>();
const printReceiptFromApi = vi.fn<TripReceiptService['printReceiptFromApi']>();

const showNews = vi.fn<ManageTripService['showNews']>();
const left$ = new Subject<void>();

function start(recordLocator = 'FAMILY') {
  [showNotification, dismiss, printReceiptFromApi, showNews].forEach((call) => call.mockClear());
  const airline = new TestAirline();
  const trip = signal(aLoadedTrip({ recordLocator, retrieveBookingRequest: { recordLocator, lastName: 'Sato' } }));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      TripReceipts,
      { provide: ManageTripService, useValue: { trip, showNews, left$, canRequestReceipt: signal(true) } },
      { provide: TripReceiptService, useValue: { printReceiptFromApi } },
      { provide: NotificationService, useValue: { showNotification, dismiss } },
    ],
  });
  const read = vi.spyOn(TestBed.inject(BookingDataService), 'readCommitted').mockReturnValue(of(trip().booking));
  return { airline, read, receipts: TestBed.inject(TripReceipts) };
}

const told = () => showNotification.mock.calls.map(([text]) => text);

it('prints the airline’s receipt once, however often the button is pressed', async () => {
  const { airline, receipts } = start();
  receipts.printReceipt();
  receipts.printReceipt();
  await vi.waitFor(() => expect(receipts.isPrinting()).toBe(false));
  expect(printReceiptFromApi).toHaveBeenCalledOnce();
  expect(printReceiptFromApi.mock.calls[0]![2].paymentBreakdown?.[0]?.label).toBe('FLIGHTS');
  expect(await airline.calls('trip-receipts/FAMILY')).toHaveLength(1);
  expect(told()).toEqual([]);
});

it.each([
  ['Share Itinerary Print Receipt', true],
  ['Share Itinerary', false],
])('offers "%s" if the phone can print: %s', async (offered, isAvailable) => {
  start();
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(isAvailable);
  const fixture = TestBed.createComponent(ReceiptActions);
  await fixture.whenStable();
  expect(shownText(fixture.nativeElement as HTMLElement)).toBe(offered);
});

it('prints no flights that were canceled since the page was loaded, but loads the trip again', async () => {
  const { read, receipts } = start();
  read.mockReturnValue(of(aBooking({ journeys: [] })));
  receipts.printReceipt();
  await vi.waitFor(() => expect(showNews).toHaveBeenCalledExactlyOnceWith(TRIP_CHANGED));
  expect([printReceiptFromApi.mock.calls, receipts.isPrinting()]).toEqual([[], false]);
});

it('prints nothing once the traveller has left the trip', async () => {
  const { airline, receipts } = start();
  receipts.printReceipt();
  left$.next();
  expect(receipts.isPrinting()).toBe(false);
  await vi.waitFor(async () => expect(await airline.calls('trip-receipts/FAMILY')).toHaveLength(1));
  expect(printReceiptFromApi).not.toHaveBeenCalled();
});

it('reports that a receipt isn’t available, and tries again when the button is pressed', async () => {
  const { airline, receipts } = start();
  await airline.trouble({ operation: 'trip-receipts/FAMILY', status: 503 });
  receipts.printReceipt();
  await vi.waitFor(() => expect(told()).toEqual(['Unable to print your receipt at this time.']));
  receipts.printReceipt();
  await vi.waitFor(() => expect(printReceiptFromApi).toHaveBeenCalledOnce());
});

async function share(recordLocator?: string) {
  const { airline, receipts } = start(recordLocator);
  receipts.showShareItineraryReceipt();
  const settled = () => TestBed.inject(ApplicationRef).whenStable();
  await settled();
  const dialog = () => document.querySelector<HTMLElement>('shared-share-receipt-modal');
  const field = () => dialog()!.querySelector('input')!;
  const button = () => dialog()!.querySelector<HTMLButtonElement>('[type=submit]')!;
  const type = async (text: string) => {
    field().value = text;
    field().dispatchEvent(new Event('input'));
    await settled();
  };
  return { airline, dialog, field, button, type, settled };
}

it('emails the itinerary to a valid address and closes the dialog', async () => {
  const { airline, dialog, button, type } = await share();
  expect(shownText(dialog()!)).toContain('Share Trip Receipt');
  for (const address of ['', 'leo@', 'leo@tavro']) {
    await type(address);
    expect(button().disabled).toBe(true);
  }
  await type('leo@tavro.example');
  button().click();
  await vi.waitFor(() => expect(dialog()).toBeNull());
  expect(told()).toEqual(['Email sent']);
  const [mail] = await airline.calls('itinEmailReceipt');
  expect(mail!.body).toMatchObject({ variables: { input: { emailAddress: 'leo@tavro.example', recordLocator: 'FAMILY' } } });
  expect(mail!.headers['authorization']).toBeUndefined();
});

it('keeps the dialog and the address when the email is refused, and takes the message back with the next attempt', async () => {
  const { dialog, field, button, type, settled } = await share('NOBODY');
  await type('leo@tavro.example');
  button().click();
  await vi.waitFor(() => expect(told()).toEqual(['Something went wrong']));
  expect(dialog()).not.toBeNull();
  expect(field().value).toBe('leo@tavro.example');
  expect(dismiss).not.toHaveBeenCalled();
  await settled();
  button().click();
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 7 }));
});
