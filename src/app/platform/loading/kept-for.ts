import type { Observable } from 'rxjs';
import { catchError, defer, finalize, of, shareReplay, tap } from 'rxjs';
import { ReadAge } from './read-age';

/**
 * Keeps an answer for everybody who asks, and reads it again for the first who asks once it is too old. If that fails, the old answer
 * stands. `age` is in milliseconds.
 */
export function keptFor<T>(age: number, read: () => Observable<T>): Observable<T> {
  const lastRead = new ReadAge(age);
  let last: { answer: T } | undefined;
  let underWay: Observable<T> | undefined;
  const readAgain = () =>
    read().pipe(
      tap((answer) => {
        last = { answer };
        lastRead.renew();
      }),
      catchError((failure: unknown) => {
        if (last) return of(last.answer);
        throw failure;
      }),
      finalize(() => (underWay = undefined)),
      shareReplay(1),
    );
  return defer(() => (last && !lastRead.isTooOld() ? of(last.answer) : (underWay ??= readAgain())));
}
