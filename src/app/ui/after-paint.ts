import { inject, PendingTasks } from '@angular/core';

/** So long, in milliseconds, a screen that isn't painted is waited for: nobody may see it just now. */
const LONGEST_FRAME = 500;

/** Does what a tap asks for once the screen has answered the tap itself. */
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

/** The same, and until then the app isn't at rest: whoever waits for that, as tests do, finds the work done. */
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
