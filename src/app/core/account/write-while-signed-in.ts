import type { MonoTypeOperatorFunction } from 'rxjs';
import { map, pipe, scan, skip, startWith, withLatestFrom } from 'rxjs';
import type { StoreService } from '../state/store-service';

/** Writes the result of a request, unless its traveller has signed out in the meantime: the next one would see it. */
export const writeWhileSignedIn = <T>({ authenticated$ }: StoreService, write: (value: T) => void): MonoTypeOperatorFunction<T> => {
  const hasLeft$ = authenticated$.pipe(
    skip(1),
    scan((hasLeft, isSignedIn) => hasLeft || isSignedIn === false, false),
    startWith(false),
  );
  return pipe(
    withLatestFrom(hasLeft$),
    map(([value, hasLeft]) => {
      if (!hasLeft) write(value);
      return value;
    }),
  );
};
