import type { Type } from '@angular/core';
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aboard, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { BundleCode, ProductClass } from '../../core/model/booking/booking-codes';
import type { FlightStatusResult, StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { AvailabilityCardBadges } from './availability-card-badges';
import { JourneyCardInfo } from './journey-card-info';
import { journeyStops } from './journey-stops';
import { StatusLabel } from './status-label';

async function show(widget: Type<unknown>, inputs: Record<string, unknown>, bindings: ReturnType<typeof outputBinding>[] = []) {
  const fixture = TestBed.createComponent(widget, {
    bindings: [...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)), ...bindings],
  });
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

const pack = (status: FlightStatus, more: Partial<StatusPack> = {}): StatusPack => ({ status, description: '', statuses: [], ...more });
const status = (result: Partial<FlightStatusResult>) => result;

describe('badges', () => {
  const night = { departure: '2024-06-05T22:00:00', arrival: '2024-06-06T01:00:00' };
  const twoFlights = aJourney({
    stops: 2,
    segments: [
      aSegment({
        fares: [{ productClass: ProductClass.G }],
        passengerSegment: aboard({ bundleCode: BundleCode.QIRER_UPGRADE }),
        legs: [aLeg({ designator: { departure: night.departure } }), aLeg()],
      }),
      aSegment({ legs: [aLeg({ designator: { arrival: night.arrival } })] }),
    ],
  });
  const onQira = (code: string | null) =>
    aJourney({
      stops: 0,
      segments: [aSegment({ fares: [{ productClass: ProductClass.G }], passengerSegment: aboard({ bundleCode: code }) })],
    });

  it.each([
    [twoFlights, {}, '2 Stops ZuvedIdov: No plane change Overnight flight Bundle: Qirer'],
    [onQira(null), {}, 'Fare: Flex'],
    [onQira(BundleCode.QIRA), { bundleCode: BundleCode.QIREST }, 'Bundle: Qirest'],
    [onQira(BundleCode.GROUP), {}, ''],
    [onQira(BundleCode.QIRA), { hideBundle: true }, ''],
  ])('sum a journey up (%#)', async (journey, inputs, text) => {
    expect(shownText(await show(AvailabilityCardBadges, { journey, ...inputs }))).toBe(text);
  });
});

describe('the line of a journey', () => {
  const connection = aJourney({
    stops: 1,
    segments: [
      aSegment({ segmentKey: 'a', legs: [aLeg({ legKey: 'a1' })] }),
      aSegment({ segmentKey: 'b', legs: [aLeg({ legKey: 'b1' })] }),
    ],
  });
  const through = aJourney({ stops: 1, segments: [aSegment({ legs: [aLeg({ legKey: 'l1' }), aLeg({ legKey: 'l2' })] })] });
  const delay = (key: string) => status({ statusPacks: { journey: pack(FlightStatus.Delayed) }, delays: { [key]: {} as never } });

  it.each([
    ['a late second leg', through, delay('l2arrival'), true, 'default', 'start default, zuvedidov yellow, end yellow'],
    ['a late first leg', through, delay('l1departure'), true, 'default', 'start yellow, zuvedidov yellow, end default'],
    ['nothing if delays are not shown', through, delay('l1departure'), false, 'muted', 'start muted, zuvedidov muted, end muted'],
    [
      'a changed second flight',
      connection,
      status({ statusPacks: { journey: pack(FlightStatus.Change), b: pack(FlightStatus.Change) } }),
      true,
      'default',
      'start default, connection yellow, end yellow',
    ],
    [
      'a cancelled journey, even if delays are not shown',
      connection,
      status({ statusPacks: { journey: pack(FlightStatus.Cancelled) } }),
      false,
      'light',
      'start red, connection red, end red',
    ],
    ['a nonstop flight', aJourney({ stops: 0 }), undefined, true, 'light', 'start light, nonstop light, end light'],
  ] as const)('colours %s', (_, journey, result, warns, style, drawn) => {
    const stops = journeyStops(journey, result, warns, style);
    expect(stops.map(({ type, colorType }) => `${type} ${colorType}`).join(', ')).toBe(drawn);
  });
});

describe('the status label', () => {
  const to3 = { statusLabel: 'Delayed:', statusDescription: 'Flight to DEN departs at 3:45 pm' } as const;
  const early = { statusLabel: 'Early:', statusDescription: 'Arrives at 2:10 pm' } as const;

  it.each([
    [pack(FlightStatus.Unknown), ''],
    [pack(FlightStatus.OnTime, { description: 'In the Air' }), 'In the Air • On Time'],
    [pack(FlightStatus.InProgress, { description: 'Departed from Gate' }), 'Departed from Gate'],
    [pack(FlightStatus.InProgress), 'In Progress'],
    [pack(FlightStatus.Past, { description: 'Arrived' }), 'Arrived • Past Flight'],
    [pack(FlightStatus.Cancelled), 'Canceled'],
    [pack(FlightStatus.Delayed, { statuses: [to3, to3] }), 'Delayed: Flight to DEN departs at 3:45 pm Flight to DEN departs at 3:45 pm'],
    [pack(FlightStatus.Delayed, { statuses: [to3, early] }), 'Delayed Delayed: Flight to DEN departs at 3:45 pm Early: Arrives at 2:10 pm'],
  ])('shows the right text (%#)', async (statusPack, text) => {
    expect(shownText(await show(StatusLabel, { statusPack }))).toBe(text);
  });
});

describe('the journey card', () => {
  const identifier = { carrierCode: 'Q3', identifier: '214' };
  const flight = (times: { departure: string; arrival: string }, more = {}) =>
    aJourney({ stops: 0, segments: [aSegment({ identifier, legs: [aLeg({ designator: times })], ...more })] });
  const day = flight({ departure: '2024-06-05T07:05:00', arrival: '2024-06-05T09:40:00' });
  const card = (inputs: Record<string, unknown>) => show(JourneyCardInfo, { stationInformation: {}, hideBundle: true, ...inputs });

  it('shows the former times of a flight that the airline has moved to another day', async () => {
    const oldFlightData = flight({ departure: '2024-06-04T06:05:00', arrival: '2024-06-04T08:40:00' });
    const text = shownText(await card({ journey: day, oldFlightData, useStatusInfo: true, flightStatusResult: {}, hideBottomRow: true }));
    expect(text).toContain('Jun 5, 7:05 am 9:40 am Was Jun 4, 6:05 am Was Jun 4, 8:40 am');
  });

  it("shows the scheduled times in the stations' local time", async () => {
    expect(shownText(await card({ journey: day }))).toBe('flight Q3214 7:05 am 9:40 am DEN Nonstop TPA Trip Details');
  });

  it('shows a delay into the next day with its date, and the scheduled times', async () => {
    const journey = flight({ departure: '2024-06-05T23:00:00', arrival: '2024-06-06T01:30:00' });
    const flightStatusResult = status({
      statusPacks: { journey: pack(FlightStatus.Delayed) },
      departureDisplayTimes: { leg: { time: '2024-06-06T00:30:00', type: 'Estimated' } },
      arrivalDisplayTimes: { leg: { time: '2024-06-06T03:00:00', type: 'Estimated' } },
    });
    const text = shownText(await card({ journey, useStatusInfo: true, flightStatusResult, hideBottomRow: true }));
    expect(text).toContain('Jun 6, 12:30 am 3:00 am Was Jun 5, 11:00 pm Was 1:30 am');
    // It lands on the day that the card names.
    expect(text).not.toContain('Next Day');
  });

  it('says that a flight lands on the next day if only a delay moves it past midnight', async () => {
    const journey = flight({ departure: '2024-06-05T21:00:00', arrival: '2024-06-05T23:30:00' });
    const flightStatusResult = status({ arrivalDisplayTimes: { leg: { time: '2024-06-06T00:10:00', type: 'Estimated' } } });
    const text = shownText(await card({ journey, useStatusInfo: true, flightStatusResult, hideBottomRow: true }));
    expect(text).toContain('Next Day +1 9:00 pm 12:10 am');
  });

  it('strikes the arrival of guests who miss their connection, but not the departure', async () => {
    const segments = ['first', 'second'].map((legKey) => aSegment({ legs: [aLeg({ legKey })] }));
    const flightStatusResult = status({
      arrivalDisplayTimes: { first: { time: '2024-05-01T16:20:00', type: 'Estimated' } },
      gateClosedDisplayTimes: { second: { time: '2024-05-01T09:45:00', type: 'Scheduled' } },
    });
    const element = await card({ journey: aJourney({ segments }), useStatusInfo: true, flightStatusResult, hideBottomRow: true });
    expect([...element.querySelectorAll('.line-through')].map(({ textContent }) => textContent)).toEqual(['3:20 pm']);
  });

  it.each([
    ['2024-06-05T23:40:00', 'Jun 5, 11:40 pm Boarding Time'],
    ['2024-06-06T00:05:00', '12:05 am Boarding Time'],
  ])('names the day of a boarding only when it is the day before the departure: %s', async (time, text) => {
    const journey = flight({ departure: '2024-06-06T00:10:00', arrival: '2024-06-06T02:30:00' });
    const flightStatusResult = status({ boardingDisplayTimes: { leg: { time, type: 'Scheduled' } } });
    const shown = shownText(await card({ journey, infoType: 'detailed', useStatusInfo: true, flightStatusResult, hideBottomRow: true }));
    expect(shown).toMatch(new RegExp(`\\) ${text}`));
  });

  it.each([
    ['another airline operates it', 'InterlineOutbound', false],
    ['it is an ordinary flight', 'Normal', true],
    ["the booking doesn't say", undefined, true],
  ])('links to the trip details unless another airline operates the flight: %s', async (_, segmentType, leads) => {
    const opened = vi.fn();
    const journey = flight(day.designator, { segmentType });
    const element = await show(JourneyCardInfo, { journey, stationInformation: {} }, [outputBinding('tripDetailsClicked', opened)]);
    element.querySelector('button')?.click();
    expect(opened).toHaveBeenCalledTimes(leads ? 1 : 0);
  });

  it('marks differences from the former journey in green, including an added flight', async () => {
    const journey = aJourney({
      stops: 1,
      segments: [aSegment({ identifier, legs: [aLeg()] }), aSegment({ identifier: { ...identifier, identifier: '9' }, legs: [aLeg()] })],
    });
    const element = await card({
      journey,
      infoType: 'detailed',
      oldFlightData: flight({ departure: '2024-05-02T10:00:00', arrival: '2024-05-02T18:00:00' }),
    });
    const green = [...element.querySelectorAll('[class*="text-[#408115]"]')].map((each) => each.textContent.trim());
    expect(green).toEqual(['Q39', '3:20 pm']);
  });
});
