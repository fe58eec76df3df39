import { Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';
import type { Outcome, PayRoad } from './pay-road';

export type PaymentPhase = 'idle' | 'checking' | 'paying' | 'booked' | 'unknown';

/** Owns the moment from the press on Pay until the airline has answered. */
@Injectable({ providedIn: 'root' })
export class PaymentSubmission {
  private readonly phaseCell = signal<PaymentPhase>('idle');
  /** A press counts in `idle` alone. */
  readonly phase = this.phaseCell.asReadonly();
  private readonly outcomes = new Subject<Outcome>();
  readonly outcome$: Observable<Outcome> = this.outcomes.asObservable();

  press(road: PayRoad): void {
    if (this.phase() !== 'idle' || road.showMissing()) return;
  }
}
