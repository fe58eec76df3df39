import type { Observable } from 'rxjs';

/** The airline's live chat, as far as the frame of every page offers it. Without an implementation there is no chat. */
export abstract class LiveChat {
  abstract readonly unreadCount$: Observable<number>;
  abstract openChat(): void;
}
