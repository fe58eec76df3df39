/*
 * Renders one UTC deadline under two device time zones and checks the sentence that guests read.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { HoldNotice } from './hold-notice';

// The deadline, 01:30 UTC on Dec. 24, is still the evening of Dec. 23 in New York (UTC-5), so the
// day must be converted too.
it.each([
  ['America/New_York', 'by 8:30 PM EST on Dec. 23, 2026'],
  ['Asia/Tokyo', 'by 10:30 AM GMT+9 on Dec. 24, 2026'],
])('shows the payment deadline in the time zone of a device in %s', async (zone, moment) => {
  vi.stubEnv('TZ', zone);
  const fixture = TestBed.createComponent(HoldNotice, { bindings: [inputBinding('expiration', () => '2026-12-24T01:30:00Z')] });
  await fixture.whenStable();
  // The locale's format has a narrow space before "PM".
  expect(shownText(fixture.nativeElement as HTMLElement).replaceAll(/\s/g, ' ')).toContain(`complete payment ${moment}`);
});
