import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { aBooking, aJourney } from '../../../testing/bookings';
import { TestFlags } from '../../../testing/test-flags';
import { NotificationService } from '../../platform/notifications/notification-service';
import { HtmlPrinterPluginWeb } from './html-printer-web';
import { MobileTripReceiptService } from './mobile-trip-receipt-service';
import type { TripReceiptData } from './receipt-lines';

const booking = aBooking({ recordLocator: 'K7QM2X', info: { bookedDate: '2024-03-30T12:00:00' }, guests: [{}], journeys: [aJourney()] });
const attack = '<img src=x onerror=alert(1)>';
const stations = { DEN: { iataStationCode: 'DEN', locationName: attack } };
const receipt: TripReceiptData = {
  paymentBreakdown: [{ label: attack, level: 2, amount: 1234.5, pointAmount: 200, displayPlus: true }],
  totalPaid: { amount: 1234.5, pointAmount: 0, displayPlus: false },
  transactions: [{ label: 'Visa ending in x1111', amount: 1234.5, pointAmount: 0 }],
};

const showNotification = vi.fn(() => Promise.resolve());
const start = () => {
  const notifications = { provide: NotificationService, useValue: { showNotification } };
  TestBed.configureTestingModule({ providers: [MobileTripReceiptService, new TestFlags().provider, notifications] });
  return TestBed.inject(MobileTripReceiptService);
};
const blocksOf = (data: TripReceiptData) => start().receiptElementsFromApi(booking, stations, data);

afterEach(() => vi.restoreAllMocks());

it('prints names from external services as plain text', () => {
  const printed = document.createElement('div');
  printed.innerHTML = blocksOf(receipt)
    .map(({ outerHTML }) => outerHTML)
    .join('');
  expect(printed.querySelector('img')).toBeNull();
  const text = printed.textContent;
  expect(text).toContain(`${attack} (DEN) → TPA`);
  expect(text).toContain('Depart 10:00 AM · Arrive 3:20 PM · Nonstop');
  expect(text).toContain(`${attack}200 TavroPoints + $1,234.50`);
  expect(text).toContain('Total Paid$1,234.50Booking TransactionsVisa ending in x1111$1,234.50');
  expect(text).toContain('K7QM2XBOOKING DATEMarch 30, 2024TRIP TYPEOne WayGUESTS1');
});

it("prints a flight's time also if the phone's own clocks skip that hour", () => {
  vi.stubEnv('TZ', 'America/New_York');
  const designator = { origin: 'PHX', destination: 'TPA', departure: '2027-03-14T02:00:00', arrival: '2027-03-14T08:10:00' };
  const [, , flights] = start().receiptElementsFromApi({ ...booking, journeys: [aJourney({ designator })] }, stations, receipt);
  expect(flights!.textContent).toContain('Sunday, March 14, 2027');
  expect(flights!.textContent).toContain('Depart 2:00 AM · Arrive 8:10 AM');
});

it('tells travellers if their phone has no way to print', () => {
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(false);
  start().printReceiptFromApi(booking, stations, receipt);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith("This phone can't print.", { type: 'error' });
});

it('leaves out totals and transactions that the airline hasn’t sent', () => {
  const text = blocksOf({ ...receipt, totalPaid: null, transactions: [] })
    .map(({ textContent }) => textContent)
    .join();
  expect(text).toContain('$1,234.50');
  expect(text).not.toMatch(/Total Paid|Booking Transactions/);
});

it.each([
  ['opens', () => undefined, true],
  [
    'fails to open',
    () => {
      throw new Error('blocked');
    },
    false,
  ],
])("leaves nothing behind after a minute when the browser's print dialog %s", async (_, print, expected) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const created = vi.fn(() => 'about:blank#receipt');
  const released = vi.fn();
  vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: created, revokeObjectURL: released }));
  const append = vi.spyOn(document.body, 'append').mockImplementation((frame) => {
    document.body.appendChild(frame as Node);
    Object.assign((frame as HTMLIFrameElement).contentWindow!, { print, focus: () => undefined });
    (frame as HTMLIFrameElement).dispatchEvent(new Event('load'));
  });
  const outcome = await new HtmlPrinterPluginWeb().print({ html: '<p>Receipt</p>', jobName: 'Receipt' }).catch(() => ({ success: false }));
  append.mockRestore();
  expect(outcome.success).toBe(expected);
  vi.advanceTimersByTime(60_000);
  expect(document.querySelector('iframe')).toBeNull();
  expect(released).toHaveBeenCalledExactlyOnceWith('about:blank#receipt');
});
