import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { StoreService } from '../../core/state/store-service';

/** On the payment page of a flow: who is being charged must see the outcome there, and not one step back. */
export const payingGuard: CanDeactivateFn<unknown> = () => !inject(StoreService).commitUnderWay.value;
