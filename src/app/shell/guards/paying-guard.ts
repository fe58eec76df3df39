import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { StoreService } from '../../core/state/store-service';

/** Keeps travellers on the page while they are being charged or checked in, or a free change is made, because they must see the outcome. */
export const payingGuard: CanDeactivateFn<unknown> = () => !inject(StoreService).commitUnderWay.value;
