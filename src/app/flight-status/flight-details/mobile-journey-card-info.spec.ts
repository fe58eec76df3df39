import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aJourney, aSegment } from '../../../testing/bookings';
import { ModalService } from '../../ui/modal/modal-service';
import { FlightDetails } from './flight-details';
import { MobileJourneyCardInfo } from './mobile-journey-card-info';

it.each([false, true])('opens the flight details, with the standby list if the guests are on it (%s)', async (isStandby) => {
  const present = vi.fn();
  const createModalWithAnalyticsEvent = vi.fn(() => Promise.resolve({ present }));
  TestBed.configureTestingModule({ providers: [{ provide: ModalService, useValue: { createModalWithAnalyticsEvent } }] });
  const journey = aJourney({ segments: [aSegment({ isStandby })] });
  const inputs = { journey, flightStatusResult: {}, hideGateInfo: true, stationInformation: {} };
  const fixture = TestBed.createComponent(MobileJourneyCardInfo, {
    bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
  });
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await vi.waitFor(() => expect(present).toHaveBeenCalledOnce());
  const componentProps = { ...inputs, showStandbyList: isStandby };
  const settings = { component: FlightDetails, componentProps, modalName: 'flight-details-modal' };
  expect(createModalWithAnalyticsEvent).toHaveBeenCalledExactlyOnceWith(settings);
});
