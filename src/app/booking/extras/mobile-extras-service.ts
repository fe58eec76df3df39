import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { balancesOf, nextStep } from '../../core/navigation/flow';
import { isCarTakenBack } from '../../travel-commerce/cars/car-items';
import { FreeCommit } from '../free-commit/free-commit';
import { leadOn } from '../free-commit/lead-on';
import { ExtrasService } from './extras-service';

/** Opens the page that follows the extras, on phones and in browsers. */
@Injectable()
export class MobileExtrasService extends ExtrasService {
  private readonly freeCommit = inject(FreeCommit);
  private readonly router = inject(Router);
  private readonly leadOn = leadOn();

  override async goToNextPage(): Promise<boolean> {
    const booking = this.booking();
    // The saved booking decides whether a payment is due, not the total on the page.
    const step = nextStep(this.router.url, balancesOf(booking));
    const { booking: held, committed } = this.visit() ?? {};
    if (step === 'commit' && isCarTakenBack(held, booking, committed)) return this.freeCommit.leave(booking);
    return this.leadOn(step, committed ?? booking);
  }
}
