import { toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, Subject, switchMap, timer } from 'rxjs';

/** A notice that disappears three seconds after the last call of `show`. */
export function briefNotice() {
  const calls = new Subject<void>();
  const isShown$ = calls.pipe(
    switchMap(() =>
      timer(3000).pipe(
        map(() => false),
        startWith(true),
      ),
    ),
  );
  return { isShown: toSignal(isShown$, { initialValue: false }), show: () => calls.next() };
}
