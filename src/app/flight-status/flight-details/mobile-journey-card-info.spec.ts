import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aJourney } from '../../../testing/bookings';
import { ModalService } from '../../ui/modal/modal-service';
import { FlightDetails } from './flight-details';
import { MobileJourneyCardInfo } from './mobile-journey-card-info';

it('opens the flight details with the inputs meant for them', async () => {
  const present = vi.fn();
  const createModalWithAnalyticsEvent = vi.fn(() => Promise.resolve({ present }));
  TestBed.configureTestingModule({ providers: [{ provide: ModalService, useValue: { createModalWithAnalyticsEvent } }] });
  const inputs = { journey: aJourney(), flightStatusResult: {}, hideGateInfo: true, showStandbyList: true, stationInformation: {} };
  const fixture = TestBed.createComponent(MobileJourneyCardInfo, {
    bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
  });
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await vi.waitFor(() => expect(present).toHaveBeenCalledOnce());
  const settings = { component: FlightDetails, componentProps: inputs, modalName: 'flight-details-modal' };
  expect(createModalWithAnalyticsEvent).toHaveBeenCalledExactlyOnceWith(settings);
});
