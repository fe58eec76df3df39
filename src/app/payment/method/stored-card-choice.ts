import { inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import type { StoredPayment } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { comparePayments } from '../card/payment-options';
import { usualCard } from '../card/usual-card';

/**
 * The member's stored cards and the chosen one, which is null for a typed card. The store keeps the choice, so that a card chosen elsewhere
 * counts here, too. The usual card is preselected only once: after that the traveller's choice stays, even if cards are added or removed.
 */
export function storedCardChoice(isTyping: () => boolean) {
  const { personSubject, selectedStoredPayment } = inject(StoreService);
  const flags = inject(FeatureFlagService);
  const cards$ = personSubject.pipe(map((person) => person?.storedPayments ?? []));
  let hasChosen = false;

  const choose = (card: StoredPayment | null) => {
    hasChosen = true;
    selectedStoredPayment.next(card);
  };
  const follow = (cards: readonly StoredPayment[]) => {
    const { value } = selectedStoredPayment;
    if (value) selectedStoredPayment.next(cards.find((card) => comparePayments(card, value)) ?? null);
    else if (!cards.length) hasChosen = false;
    else if (!hasChosen && !isTyping()) choose(usualCard(cards, flags.isEnabledSync(FeatureFlag.DefaultStoredPayments)));
  };
  cards$.pipe(takeUntilDestroyed()).subscribe(follow);

  return {
    cards: toSignal(cards$, { requireSync: true }),
    chosen: toSignal(selectedStoredPayment, { requireSync: true }),
    choose,
    /** Preselects the usual card for the next purchase. */
    chooseAnew() {
      hasChosen = false;
      follow(personSubject.value?.storedPayments ?? []);
    },
  };
}
