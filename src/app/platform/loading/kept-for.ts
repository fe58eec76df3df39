import type { Observable } from 'rxjs';
import { catchError, defer, finalize, map, of, shareReplay, timeout } from 'rxjs';
import { ReadAge } from './read-age';

/** How long somebody waits for a newer answer, in milliseconds, before the old one has to do. */
const PATIENCE = 3000;

/**
 * Keeps an answer for everybody who asks, and reads it again for the first who asks once it is too old. If that fails or takes long, the old
 * answer stands. `age` is in milliseconds. An answer that isn't `whole` is passed on, but not kept.
 */
export function keptFor<T>(age: number, read: () => Observable<T>, isWhole: (answer: T) => boolean = () => true): Observable<T> {
  const lastRead = new ReadAge(age);
  let last: { answer: T } | undefined;
  let underWay: Observable<T> | undefined;
  const keep = (answer: T) => {
    if (!isWhole(answer)) return last ? last.answer : answer;
    last = { answer };
    lastRead.renew();
    return answer;
  };
  const readAgain = () =>
    read().pipe(
      map(keep),
      catchError((failure: unknown) => {
        if (last) return of(last.answer);
        throw failure;
      }),
      finalize(() => (underWay = undefined)),
      shareReplay(1),
    );
  return defer(() => {
    if (last && !lastRead.isTooOld()) return of(last.answer);
    const answer$ = (underWay ??= readAgain());
    const old = last;
    return old ? answer$.pipe(timeout({ first: PATIENCE, with: () => of(old.answer) })) : answer$;
  });
}
