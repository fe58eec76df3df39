import { FlightStatus } from '../../core/model/flights/flight-status';
import { statusLook } from './status-look';

const look = (status: FlightStatus, description = '') => statusLook({ status, description, statuses: [] });

it('shows only flights on time or early in green, and a missing status in gray', () => {
  const isGreen = (status: FlightStatus) => look(status).family === 'green';
  expect(Object.values(FlightStatus).filter(isGreen).sort()).toEqual([FlightStatus.Early, FlightStatus.OnTime]);
  expect(statusLook(undefined).family).toBe('gray');
});

it('shows a flight that has just arrived in blue, and in gray once nothing more is known', () => {
  expect([look(FlightStatus.Past, 'Arrived').family, look(FlightStatus.Past).family]).toEqual(['blue', 'gray']);
});
