import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aHotel } from '../../../../testing/hotels';
import { shownText } from '../../../../testing/shown-text';
import { ClipboardService } from '../../../platform/device/clipboard-service';
import { ConfirmationError } from './confirmation-error';
import { HotelConfirmationCard } from './hotel-confirmation-card';

it.each([
  ['that was refused is not booked', true, /isn't booked .*Nothing was charged for it/, /trying/],
  ['that isn’t confirmed yet may still be booked', false, /trying/, /isn't booked|charged/],
])('says above the trip and on the hotel’s card that a room %s', async (_, isRefused, said, unsaid) => {
  TestBed.configureTestingModule({ providers: [{ provide: ClipboardService, useValue: {} }] });
  const refused = inputBinding('isRefused', () => isRefused);
  const hotel = aHotel({ propertyName: 'Last Key Lodge' });
  const card = [inputBinding('hotel', () => hotel), inputBinding('error', () => true), refused];
  for (const shown of [
    TestBed.createComponent(ConfirmationError, { bindings: [refused] }),
    TestBed.createComponent(HotelConfirmationCard, { bindings: card }),
  ]) {
    await shown.whenStable();
    expect(shownText(shown.nativeElement as HTMLElement)).toMatch(said);
    expect(shownText(shown.nativeElement as HTMLElement)).not.toMatch(unsaid);
  }
});
