import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { balancesOf, nextStep } from '../../core/navigation/flow';
import { isCarTakenBack } from '../../travel-commerce/cars/car-items';
import { FlowNavigation } from '../../ui/page/flow-navigation';
import { FreeCommit } from '../free-commit/free-commit';
import { ExtrasService } from './extras-service';

/** Opens the page that follows the extras, on phones and in browsers. */
@Injectable()
export class MobileExtrasService extends ExtrasService {
  private readonly freeCommit = inject(FreeCommit);
  private readonly router = inject(Router);
  private readonly flowNavigation = inject(FlowNavigation);

  override async goToNextPage(): Promise<boolean> {
    const booking = this.booking();
    // The saved booking decides whether a payment is due, not the total on the page.
    const step = nextStep(this.router.url, balancesOf(booking));
    if (step === 'commit') {
      const { booking: held, committed } = this.visit() ?? {};
      if (isCarTakenBack(held, booking, committed)) return this.freeCommit.leave(booking);
      const before = committed ?? booking;
      return this.freeCommit.finish({ refused: 'There was an error updating your reservation.', before });
    }
    if (step === 'checkIn') return false;
    return this.flowNavigation.open(step);
  }
}
