import { environment } from '../../../environments/environment';

/** The form of an outside privacy service, where travellers can see, correct or delete their data. */
const DATA_REQUEST_FORM = `${environment.contacts.dataRequestSite}/data-request`;

/** What the traveller reads and agrees to. It is recorded as it is, including the markup. */
export const CONSENT_TEXT =
  'By checking this box, you allow Tavro Airways to collect and process your personal data to complete this booking and all future ' +
  'bookings. Your data may be shared with trusted partners (e.g., hotels) to fulfill your request. You can access or delete your data at ' +
  `any time by completing the <a href="${DATA_REQUEST_FORM}" target="_blank" rel="noopener noreferrer" class="tw-underline">form</a>`;
