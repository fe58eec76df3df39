import { Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, take } from 'rxjs';

/** Knows the device by the id that the fraud screening gave it; payments carry it along. */
@Injectable({ providedIn: 'root' })
export class AccertifyService {
  /** Unset until the screening's script, which only the payment pages load, has told it. */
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
