import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';

/** Whether the device has a network. Until it tells, and when it can't, it counts as connected. */
export const injectNetworkConnected = (initialValue = true) =>
  toSignal(
    inject(NetworkService).networkConnection$.pipe(
      map(({ connected }) => connected),
      catchError(() => of(true)),
    ),
    { initialValue },
  );
