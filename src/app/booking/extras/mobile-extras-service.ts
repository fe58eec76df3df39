import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { nextStep } from '../../core/navigation/flow';
import { FreeCommit } from '../free-commit/free-commit';
import { ExtrasService } from './extras-service';

/** Knows the ways on from the extras on a phone and in a browser. */
@Injectable()
export class MobileExtrasService extends ExtrasService {
  private readonly freeCommit = inject(FreeCommit);
  private readonly router = inject(Router);

  override async goToNextPage(): Promise<boolean> {
    const booking = this.booking();
    // The saved booking tells whether something is due, not the sum on the page.
    const step = nextStep(this.router.url, { balanceDue: booking.breakdown?.balanceDue ?? 0 });
    if (step === 'commit') {
      const before = this.visit()?.committed ?? booking;
      return this.freeCommit.finish({ refused: 'There was an error updating your reservation.', before });
    }
    if (step === 'checkIn') return false;
    return this.router.navigate([step.route], { queryParamsHandling: step.keepQuery ? 'preserve' : null });
  }
}
