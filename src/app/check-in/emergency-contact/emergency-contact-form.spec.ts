import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { fillIn } from '../../../testing/fill-in';
import { TestFlags } from '../../../testing/test-flags';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import type { SavedContact } from './emergency-contact-form';
import { EmergencyContactForm } from './emergency-contact-form';

it('keeps a contact’s phone number from abroad when only the email address is corrected', async () => {
  const analytics = { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } };
  TestBed.configureTestingModule({ providers: [new TestFlags().provider, analytics] });
  // +65 8234 5678
  const emergencyAddress = { status: 'Emergency', companyName: 'Aiko Mori', phone: '6582345678', emailAddress: 'aiko@' };
  const info = { emergencyAddress, paxName: { first: 'Ada', last: 'Kline' }, allGuests: null };
  const save = vi.fn<(saved: SavedContact) => void>();
  const fixture = TestBed.createComponent(EmergencyContactForm, {
    bindings: [inputBinding('emergencyAddressInfo', () => info), inputBinding('countries', () => []), outputBinding('save', save)],
  });
  await fixture.whenStable();
  const { type, press } = fillIn(fixture);
  await type('Email', 'aiko@example.com');
  await press('Save and Return');
  expect(save.mock.lastCall?.[0].contact).toEqual({ companyName: 'Aiko Mori', phone: '6582345678', emailAddress: 'aiko@example.com' });
});
