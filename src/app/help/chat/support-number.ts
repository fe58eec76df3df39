import { environment } from '../../../environments/environment';

const { textNumber } = environment.contacts;

/** The number for text messages from travellers. */
export const SUPPORT_NUMBER = {
  international: textNumber,
  national: textNumber.replace(/^\+1(\d{3})(\d{3})/, '($1) $2-'),
};
