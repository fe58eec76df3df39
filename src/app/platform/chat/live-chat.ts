import type { Observable } from 'rxjs';

/** The parts of the airline's live chat that every page offers. Without an implementation there is no chat. */
export abstract class LiveChat {
  abstract readonly unreadCount$: Observable<number>;
  abstract openChat(): void;
}
