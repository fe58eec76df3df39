import type { AddOn } from '../../../core/model/booking/booking';
import { inDollars } from '../../../core/model/money/whole-prices';
import { formatDateTime } from '../../../core/model/time/station-time';
import type { CancellationWords } from '../../warnings/flight-cancellation-modal';

/**
 * Explains what happens to the rental car when its flights change. The text depends on whether the traveller or the airline has changed
 * them.
 */
export function getCarCancelModalText(changedOrCanceled: boolean, carTotal: number): CancellationWords['text'] {
  const total = inDollars(carTotal);
  return changedOrCanceled
    ? [
        'Prior to checkout you can choose whether you want to select a new rental car offer.',
        `If you do not choose a new rental car, ${total} will be refunded. If you select new car rental dates, the difference will either be refunded or charged to you.`,
        'Any amount refunded will be issued to the original form of payment used.',
      ]
    : [
        'Don’t worry. After selecting your new travel dates, you’ll see rental car options before checkout.',
        'Any difference in the car rental price will be refunded to the original form of payment or charged at checkout.',
        `No longer need your rental car? ${total} will be refunded.`,
      ];
}

/** What to say about a car that stays booked as it is. */
export const getCarStaysWords = ({ summary }: AddOn): CancellationWords => ({
  title: 'What about your rental car?',
  text: [`Your rental car is still due back on ${formatDateTime(summary?.endDate, 'MMM D')}. To keep it longer, call the rental company.`],
  keepsCar: true,
});
