import { inject } from '@angular/core';
import { LateCheckIn } from '../../check-in/flow/late-check-in';
import type { Booking } from '../../core/model/booking/booking';
import type { FlowStep } from '../../core/navigation/flow';
import { FlowNavigation } from '../../ui/page/flow-navigation';
import { FreeCommit } from './free-commit';

/** For a page whose changes are saved: opens the next page, commits what is free, or checks the guests in. */
export function leadOn() {
  const [freeCommit, checkIn, navigation] = [inject(FreeCommit), inject(LateCheckIn), inject(FlowNavigation)];
  return async (step: FlowStep, before?: Booking | null, refused = 'There was an error updating your reservation.'): Promise<boolean> => {
    if (step === 'commit') return !!before && freeCommit.finish({ refused, before });
    return step === 'checkIn' ? checkIn.checkIn() : navigation.open(step);
  };
}
