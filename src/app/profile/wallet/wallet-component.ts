import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { map, startWith, switchMap } from 'rxjs';
import { PersonReader } from '../../core/account/person-reader';
import { PersonService } from '../../core/account/person-service';
import type { StoredPayment } from '../../core/model/account';
import { CardMaskPipe } from '../../core/model/forms/card-mask-pipe';
import { CardNameMaskPipe } from '../../core/model/forms/card-name-mask-pipe';
import { StoreService } from '../../core/state/store-service';
import { ACCEPTED_CARDS } from '../../payment/card/card-marks';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { UiPencil } from '../../ui/icons/ui-pencil';
import { DialogService } from '../../ui/modal/dialog-service';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { TrackClick } from '../../ui/track-click/track-click';
import { Badge } from '../../widgets/badge/badge';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { AddressList } from '../addresses/address-list';
import { EmptyList } from '../empty-list';
import { CardImagePipe, CardNamePipe } from './card-names';
import { CreditCardIcon } from './credit-card-icon';
import { SavedPaymentDialog } from './saved-payment-dialog';

const MOST_CARDS = 10;

/** The member's saved cards and billing addresses, which the payment page offers. */
@Component({
  selector: 'booking-mobile-wallet, shared-profile-wallet',
  imports: [
    AddressList,
    Badge,
    ButtonsPrimary,
    CardImagePipe,
    CardMaskPipe,
    CardNameMaskPipe,
    CardNamePipe,
    CreditCardIcon,
    EmptyList,
    LoadState,
    ProfileCard,
    TrackClick,
    UiPencil,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 gap-4' },
  templateUrl: './wallet-component.html',
})
export class WalletComponent {
  private readonly persons = inject(PersonService);
  private readonly person = inject(PersonReader);
  private readonly store = inject(StoreService);
  private readonly dialogs = inject(DialogService);

  protected readonly acceptedCards = ACCEPTED_CARDS;
  /** Follows the store's person. If that can't be read again, the cards stay on the page. */
  protected readonly load = loadAtOnce(() =>
    this.person.known().pipe(
      switchMap((first) => this.store.person$.pipe(startWith(first))),
      map((person) => person?.storedPayments ?? []),
    ),
  );
  /** The default card comes first; the others keep their order. */
  protected readonly storedPayments = computed(() =>
    [...(this.load.value() ?? [])].sort((one, other) => Number(!!other.default) - Number(!!one.default)),
  );
  protected readonly isFull = computed(() => this.storedPayments().length >= MOST_CARDS);

  protected modifyCard(existingCard?: StoredPayment) {
    const dialog = this.dialogs.open(SavedPaymentDialog, { data: { existingCard } });
    // The card may have been added even if the answer was lost, so the list is read again.
    // eslint-disable-next-line rxjs-angular-x/prefer-takeuntil
    if (!existingCard) dialog.closed.pipe(switchMap(() => this.persons.getPerson())).subscribe();
  }
}
