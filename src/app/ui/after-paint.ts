import { inject, PendingTasks } from '@angular/core';
import { Observable } from 'rxjs';

/** In milliseconds. A page in the background isn't painted at all, so the work can't wait for that forever. */
const LONGEST_FRAME = 500;

/** Runs the work that a tap started, but only after the browser has painted the button's reaction to the tap. */
export function afterPaint(work: () => void) {
  let hasBegun = false;
  const begin = () => {
    clearTimeout(timer);
    if (hasBegun) return;
    hasBegun = true;
    work();
  };
  const timer = setTimeout(begin, LONGEST_FRAME);
  requestAnimationFrame(() => setTimeout(begin));
}

/** The same, but the app doesn't count as stable until the work is done, so that tests wait for it. */
export function taskAfterPaint() {
  const pending = inject(PendingTasks);
  return (work: () => void) => {
    const done = pending.add();
    afterPaint(() => {
      work();
      done();
    });
  };
}

/** The same as a stream, which emits once and ends. */
export function painted() {
  const later = taskAfterPaint();
  return new Observable<void>((subscriber) =>
    later(() => {
      subscriber.next();
      subscriber.complete();
    }),
  );
}
