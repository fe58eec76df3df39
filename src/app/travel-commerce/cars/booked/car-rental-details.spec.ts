import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { AddOn } from '../../../core/model/booking/booking';
import { AddOnStatus, AddOnType } from '../../../core/model/wire-enums';
import { BrowserService } from '../../../platform/browser/browser-service';
import { ClipboardService } from '../../../platform/device/clipboard-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { CarRentalDetails } from './car-rental-details';

const aRental = (rental: Partial<AddOn> = {}): AddOn => ({
  type: AddOnType.Car,
  status: AddOnStatus.Active,
  summary: { supplierCode: 'ZI', externalReference: 'ZI4711' },
  order: {
    details: ['AUTOMATIC transmission', 'Air conditioning', 'Unlimited miles', 'Compact'].map((description) => ({ description })),
    productDescription: 'Avis ZI CCAR Nissan Versa or similar',
    participants: [{ key: '', value: { name: { first: 'Maya', last: 'Kim' }, emailAddress: 'maya@example.com' } }],
    locations: ['2025-06-14T09:30:00', '2025-06-17T21:00:00'].map((usageDate) => ({ code: 'TPA', usageDate })),
    address: { lineOne: 'Rental Car Center', city: 'Tampa', provinceState: 'FL' },
  },
  ...rental,
});

async function show(rental: AddOn, inputs: Record<string, unknown> = {}) {
  const showNotification = vi.fn<(text: string) => void>();
  TestBed.configureTestingModule({
    providers: [
      { provide: NotificationService, useValue: { showNotification } },
      { provide: BrowserService, useValue: {} },
      { provide: ClipboardService, useValue: {} },
    ],
  });
  const bindings = Object.entries({ rental, ...inputs }).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(CarRentalDetails, { bindings });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  const buttons = [...root.querySelectorAll('button')].map(({ textContent }) => textContent.trim());
  return { root, text: root.textContent.replace(/\s+/g, ' '), buttons, showNotification };
}

it.each(['America/New_York', 'Asia/Tokyo'])('shows the rental in local time on a device in %s', async (zone) => {
  vi.stubEnv('TZ', zone);
  const { root, text } = await show(aRental());
  vi.unstubAllEnvs();
  expect(text).toContain('Jun 14 - Jun 17');
  expect(text).toContain('Nissan Versa or similar');
  expect(text).toContain('Automatic Transmission');
  expect(text).toMatch(/Rental Pick-Up ?TPA ?Rental Car Center ?Tampa, FL ?06\/14\/2025 09:30 AM/);
  expect(text).toMatch(/Rental Drop-off ?TPA.*06\/17\/2025 09:00 PM/);
  expect(root.querySelector('img')?.alt).toBe('Avis');
});

it('has no button but the one that copies the number when actions are hidden', async () => {
  const { buttons, text } = await show(aRental(), { showActions: false });
  expect(buttons).toEqual(['ZI4711', '']);
  expect(text).toContain('Rental car cancellations must be made at least 1 hour before your outbound flight.');
});

it('sends the traveller to the support team when the car’s status is unknown', async () => {
  const { text, buttons, showNotification } = await show(aRental({ status: AddOnStatus.Unknown }), { showConfirmation: false });
  expect(text).toContain('Please contact our support team for details.');
  expect(text).not.toContain('Driver Information');
  expect(buttons).toEqual([]);
  expect(showNotification).toHaveBeenCalledOnce();
  expect(showNotification.mock.calls[0]![0]).toMatch(/contact our team at https:\S+\/support for details\.$/);
});
