/*
 * Clicks the button on a journey's card and checks which modal is requested and with what. The
 * modal service is replaced by spies, so the details themselves are never drawn and only the
 * request and its presentation count.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aJourney, aSegment } from '../../../testing/bookings';
import { ModalService } from '../../ui/modal/modal-service';
import { FlightDetails } from './flight-details';
import { MobileJourneyCardInfo } from './mobile-journey-card-info';

// Either reason alone must be enough to turn the list on, and without both it stays off.
it.each([
  { isStandby: false, showStandbyList: false, hasList: false },
  { isStandby: true, showStandbyList: false, hasList: true },
  { isStandby: false, showStandbyList: true, hasList: true },
])('opens the flight details, with the standby list if the page wants it or the guests are on it: $hasList', async (given) => {
  const { isStandby, showStandbyList, hasList } = given;
  const present = vi.fn();
  const createModalWithAnalyticsEvent = vi.fn(() => Promise.resolve({ present }));
  TestBed.configureTestingModule({ providers: [{ provide: ModalService, useValue: { createModalWithAnalyticsEvent } }] });
  const journey = aJourney({ segments: [aSegment({ isStandby })] });
  const inputs = { journey, flightStatusResult: {}, hideGateInfo: true, showStandbyList, stationInformation: {} };
  const fixture = TestBed.createComponent(MobileJourneyCardInfo, {
    bindings: Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
  });
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  // The modal is created asynchronously and presented only afterwards, so the test has to wait
  // after the click.
  await vi.waitFor(() => expect(present).toHaveBeenCalledOnce());
  // Everything but the standby flag must reach the details just as the page gave it.
  const componentProps = { ...inputs, showStandbyList: hasList };
  const settings = { component: FlightDetails, componentProps, modalName: 'flight-details-modal' };
  expect(createModalWithAnalyticsEvent).toHaveBeenCalledExactlyOnceWith(settings);
});
