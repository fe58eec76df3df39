/** The facts that decide which buttons the card shows. */
export interface CardFacts {
  /** Everybody has checked in. */
  boardingPass: boolean;
  /** Check-in is open. */
  eligible: boolean;
  /** Something must be done before check-in. */
  watchlisted: boolean;
  /** The airline has changed the flight, and the traveller may choose how to proceed. */
  changed: boolean;
  /** The guests can't travel as booked. */
  lost: boolean;
  /** Who still has to be paid. A travel agency takes the payment until check-in is open. */
  owedTo: 'airline' | 'agency' | undefined;
  /** Whether the phone is on the aircraft's network; undefined until that is known. */
  wifi: boolean | undefined;
}

export type CardButton =
  'Boarding Pass' | 'Pay Now' | 'Action Required' | 'Check-in' | 'Refund or Rebook' | 'WiFi & Entertainment' | 'Flight Details';

export interface CardActions {
  buttons: CardButton[];
  link?: 'Boarding Pass' | 'Edit Flight Options';
}

/** The next steps before a flight, the nearest first. */
export function cardActions({ boardingPass, eligible, watchlisted, changed, lost, owedTo, wifi }: CardFacts): CardActions {
  // Nobody is asked to pay for a flight that they may give back or can't take.
  const isUnpaid = !changed && !lost && (owedTo === 'agency' ? eligible : !!owedTo);
  const unlessUnpaid = (button: CardButton) => (isUnpaid ? 'Pay Now' : button);
  const checkIn: CardButton[] = eligible ? [unlessUnpaid(watchlisted ? 'Action Required' : 'Check-in')] : [];
  // The passes for a flight that guests can't take are the last thing they need.
  if (changed && lost) return { buttons: ['Refund or Rebook', ...(boardingPass ? (['Boarding Pass'] as const) : [])] };
  if (changed) return { buttons: [...(boardingPass ? (['Boarding Pass'] as const) : checkIn), 'Refund or Rebook'] };
  const link = boardingPass && wifi ? 'Boarding Pass' : 'Edit Flight Options';
  const onBoard: CardButton[] = wifi ? ['WiFi & Entertainment'] : [];
  if (boardingPass) return { buttons: wifi === false ? ['Boarding Pass'] : onBoard, link };
  if (eligible) return { buttons: [...onBoard, ...checkIn], link };
  return { buttons: wifi === false ? [unlessUnpaid('Flight Details')] : onBoard, link };
}
