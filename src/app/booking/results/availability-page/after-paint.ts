import { animationFrameScheduler, asyncScheduler, observeOn, pipe } from 'rxjs';

/** Hands on what a tap asked for once the screen has answered it. */
export const afterPaint = <T>() => pipe(observeOn<T>(animationFrameScheduler), observeOn<T>(asyncScheduler));
