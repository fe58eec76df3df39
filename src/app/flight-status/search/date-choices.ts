import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';

export interface DateChoice {
  /** As "YYYY-MM-DD". */
  value: string;
  label: string;
}

/** Yesterday, today and tomorrow, plus the day that a link asks for if it is another one. */
export function dateChoices(today: string, asked: string): DateChoice[] {
  const days = [-1, 0, 1].map((offset) => dayjs(today).add(offset, 'day').format(ISO_DATE_FORMAT));
  const all = asked && !days.includes(asked) ? [...days, asked].sort() : days;
  return all.map((value) => ({ value, label: dayjs(value).format('ddd, MMM D') }));
}
