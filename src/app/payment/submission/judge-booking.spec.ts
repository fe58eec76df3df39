import { aBooking } from '../../../testing/bookings';
import { ApiErrorCode } from '../../core/model/api-errors';
import { BookingStatus } from '../../core/model/wire-enums';
import { judgeBooking } from './judge-booking';

it.each([
  ['isn’t paid if the bank has declined the card since, so that it stays on hold', BookingStatus.Hold, 240, ApiErrorCode.NotPaid],
  ['is paid if only its status is behind', BookingStatus.Hold, 0, undefined],
  ['can’t be paid if the airline has canceled it meanwhile', BookingStatus.HoldCanceled, 240, ApiErrorCode.ChangeFailed],
])('a trip that was on hold %s', (_, status, balanceDue, expected) => {
  const booking = aBooking({ recordLocator: 'ABCDEF', info: { status }, breakdown: { balanceDue } });
  const trip = { isNewBooking: false, recordLocator: 'ABCDEF', original: null, isPaidLater: false };
  expect(judgeBooking(booking, trip)).toBe(expected);
});
