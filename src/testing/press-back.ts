import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';

/**
 * Presses the phone's back button, but only for this test's app: those of earlier files still listen to the document. As in Ionic, the
 * handler with the highest priority runs first.
 */
export function pressBack() {
  const handlers: { priority: number; handle: (next: () => void) => void }[] = [];
  const register = (priority: number, handle: (next: () => void) => void) => handlers.push({ priority, handle });
  TestBed.inject(Platform).backButton.next({ register });
  handlers.sort((a, b) => b.priority - a.priority);
  const next = () => handlers.shift()?.handle(next);
  next();
}
