import { Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, take } from 'rxjs';

/** Provides the id that the fraud screening gave this device. It is sent with every payment. */
@Injectable({ providedIn: 'root' })
export class AccertifyService {
  /** Undefined until the screening script reports it. Only the payment pages load that script. */
  readonly accertifyId = toSignal(
    this.getFromEvent().pipe(
      take(1),
      map(({ detail }) => detail.accertifyId),
    ),
  );

  getFromEvent() {
    return fromEvent<CustomEvent<{ accertifyId: string }>>(window, 'accertifyReady');
  }
}
