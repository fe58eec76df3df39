import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { StoreService } from '../../core/state/store-service';

/** Keeps travellers on the page while they are being charged or checked in, because they must see the outcome there. */
export const payingGuard: CanDeactivateFn<unknown> = () => !inject(StoreService).commitUnderWay.value;
