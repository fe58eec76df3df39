import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TestAirline } from '../../../../testing/airline';
import { fillIn } from '../../../../testing/fill-in';
import { shownText } from '../../../../testing/shown-text';
import { signIn } from '../../../../testing/sign-in';
import { CERTIFICATE_CLAIM_ERROR } from '../../../core/account/loyalty-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ClaimCertificate } from './claim-certificate';

afterEach(() => TestBed.inject(DialogService).closeAll());

async function open() {
  const airline = new TestAirline();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined } },
      provideRouter([]),
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  await signIn(airline);
  const fixture = TestBed.createComponent(ClaimCertificate);
  await fixture.whenStable();
  const page = fillIn(fixture);
  await page.type('Certificate Number', 'TP500');
  return { airline, fixture, page, told: () => showNotification.mock.calls.map(([text]) => text) };
}

it('tells the member about the points even after they have left the page', async () => {
  const { airline, fixture, page } = await open();
  await airline.trouble({ operation: 'certificateClaim', late: 100 });
  page.button('Claim Certificate').click();
  fixture.destroy();
  await vi.waitFor(() => expect(document.body.textContent).toContain('Your TavroPoints have landed in your account now.'));
});

it('reports a failed claim and keeps the number', async () => {
  const { airline, page, told } = await open();
  await airline.trouble({ operation: 'certificateClaim', status: 503 });
  await page.press('Claim Certificate');
  await vi.waitFor(() => expect(told()).toEqual([CERTIFICATE_CLAIM_ERROR]));
  expect(page.labelled('Certificate Number').value).toBe('TP500');
});

it('empties the field after a claim without calling it missing, even if the member has pressed Enter in it', async () => {
  const { fixture, page } = await open();
  const field = page.labelled('Certificate Number');
  document.body.append(fixture.nativeElement as HTMLElement);
  field.focus();
  await page.press('Claim Certificate');
  await vi.waitFor(() => expect(document.activeElement).not.toBe(field));
  expect(shownText(fixture.nativeElement as HTMLElement)).not.toContain('This field is required');
  TestBed.inject(DialogService).closeAll();
  await vi.waitFor(() => expect(field.value).toBe(''));
  await fixture.whenStable();
  expect(shownText(fixture.nativeElement as HTMLElement)).not.toContain('This field is required');
});
