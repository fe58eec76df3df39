import { inject, PendingTasks } from '@angular/core';

/** Does what a tap asks for once the screen has answered the tap itself. */
export function afterPaint(work: () => void) {
  requestAnimationFrame(() => setTimeout(work));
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
