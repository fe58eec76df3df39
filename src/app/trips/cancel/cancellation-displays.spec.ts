/*
 * Renders two displays of the cancellation pages and checks the text a traveller sees. The modal
 * gets its flights as dialog data, the ticket through input bindings, and the services behind them
 * are replaced by the few members that these cases touch.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aJourney } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { PaymentService } from '../../payment/purchase/payment-service';
import type { RepricedFlight } from './cancel-reprice-modal';
import { CancelRepriceModal } from './cancel-reprice-modal';
import { JourneyTicket } from './journey-ticket';

/**
 * The sign of the amount chooses the word: 12.4 reads as increased by $12.40, and -3 as decreased
 * by $3.00, without a minus.
 */
const [dearer, cheaper]: RepricedFlight[] = [
  { description: 'DEN to LAS', repriceAmount: 12.4 },
  { description: 'LAS to DEN', repriceAmount: -3 },
];

it.each<[string, RepricedFlight[], RegExp]>([
  ['one remaining flight', [dearer!], /your remaining fare\. Your fare from DEN to LAS has increased by \$12\.40\./],
  [
    'two remaining flights',
    [dearer!, cheaper!],
    /remaining fares\. Your fares have changed: ?DEN to LAS has increased by \$12\.40 ?LAS to DEN has decreased by \$3\.00/,
  ],
])('shows how the fare of %s changes', async (_, data, text) => {
  // The case's flights take the place of the data that the dialog would be opened with.
  TestBed.configureTestingModule({
    providers: [
      { provide: DIALOG_DATA, useValue: data },
      { provide: DialogRef, useValue: { config: {}, close: vi.fn(), addPanelClass: vi.fn() } },
    ],
  });
  const modal = TestBed.createComponent(CancelRepriceModal);
  await modal.whenStable();
  expect(shownText(modal.nativeElement as HTMLElement)).toMatch(text);
});

it('shows station names as plain text, even if they contain markup', async () => {
  // Without lap infants the tax difference is 0 before any booking is looked at, so the ticket
  // needs nothing else from the payment service.
  TestBed.configureTestingModule({ providers: [{ provide: PaymentService, useValue: { infantCount: signal(0) } }] });
  const journey = aJourney();
  // Only DEN gets a name. TPA has no entry, so the ticket falls back to its code.
  const name = '<img src="x" onerror="alert(1)">';
  const ticket = TestBed.createComponent(JourneyTicket, {
    bindings: [
      inputBinding('journey', () => journey),
      inputBinding('journeyIndex', () => 0),
      inputBinding('totalPrice', () => -120),
      inputBinding('showDifference', () => true),
      inputBinding('guestCount', () => 3),
      inputBinding('stationInformation', () => ({ DEN: { locationName: name } })),
    ],
  });
  await ticket.whenStable();
  const element = ticket.nativeElement as HTMLElement;
  // The ticket starts collapsed, so it is opened before its text is searched for the name.
  element.querySelector('button')!.click();
  await ticket.whenStable();
  // Had the name been parsed as HTML, there would be an image element here.
  expect(element.querySelector('img')).toBeNull();
  // Zero-width spaces are taken out first, since a name split up for line breaks would not match
  // otherwise.
  expect(element.textContent.replaceAll('\u200B', '')).toContain(name);
  expect(shownText(element)).toMatch(/Outbound.*DEN to TPA.*3 Guests/);
});
