import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';

/** Whether the device has a network: `initialValue` until the status is known, and true if it can't be read. */
export const injectNetworkConnected = (initialValue = true) =>
  toSignal(
    inject(NetworkService).networkConnection$.pipe(
      map(({ connected }) => connected),
      catchError(() => of(true)),
    ),
    { initialValue },
  );
