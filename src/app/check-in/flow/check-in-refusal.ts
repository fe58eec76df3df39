/** What happens when the airline doesn't check the guests in. */
export interface CheckInRefusal {
  /** The reason reported to analytics. */
  reason: string;
  /** The "documents" page explains by itself what to do at the airport. */
  leadsTo: 'entrance' | 'documents';
  /** "inhibited" opens a dialog, "unable" shows the general message, and "doubt" says that nobody knows yet whether they are checked in. */
  tells?: 'inhibited' | 'unable' | 'doubt';
}

const OTHER: CheckInRefusal = { reason: '_other', leadsTo: 'entrance', tells: 'unable' };
const SEATS_FAILED: CheckInRefusal = { ...OTHER, reason: 'seat_assignment_failed' };

const REFUSALS: Partial<Record<string, CheckInRefusal>> = {
  C11: { reason: 'checkin_inhibited', leadsTo: 'entrance', tells: 'inhibited' },
  C14: { reason: 'unverified_docs', leadsTo: 'documents' },
  C23: { reason: 'international_checkin_invalid', leadsTo: 'documents' },
  B21: SEATS_FAILED,
  B296: SEATS_FAILED,
};

/** The answer was lost, and the booking can't be read. */
export const IN_DOUBT: CheckInRefusal = { ...OTHER, tells: 'doubt' };

export const checkInRefusal = (code: string): CheckInRefusal => REFUSALS[code] ?? OTHER;
