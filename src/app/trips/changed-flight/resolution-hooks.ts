import { Injectable } from '@angular/core';

const ignore = () => undefined;

/** Set by the current page. They are called before and after each choice is sent to the airline, whatever the outcome. */
@Injectable({ providedIn: 'root' })
export class ResolutionHooks {
  resolveStarted: () => void = ignore;
  resolveFinished: () => void = ignore;
}
