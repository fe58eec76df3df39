import { Injectable } from '@angular/core';
import { failureMessage } from '../../platform/notifications/failure-message';

/** Shows what went wrong with a trip. Everything that can be done with the trip shares the message, so each attempt closes the last one. */
@Injectable({ providedIn: 'root' })
export class TripNotice {
  private readonly message = failureMessage();
  readonly tell = this.message.tell;
  readonly takeBack = this.message.close;
}
