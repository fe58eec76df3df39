import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { filter, startWith, switchMap } from 'rxjs';
import { AddressService } from '../../core/account/address-service';
import type { PersonAddress } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { UiPencil } from '../../ui/icons/ui-pencil';
import { DialogService } from '../../ui/modal/dialog-service';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { TrackClick } from '../../ui/track-click/track-click';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { EmptyList } from '../empty-list';
import { cityLine, getCountryDisplayName } from './address-record';
import { MapPinIcon } from './map-pin-icon';
import { ModifyStoredAddress } from './modify-stored-address';

/** The saved billing addresses, which the payment page offers for cards. */
@Component({
  selector: 'shared-address-list',
  imports: [ButtonsSecondary, EmptyList, LoadState, MapPinIcon, ProfileCard, TrackClick, UiPencil],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './address-list.html',
})
export class AddressList {
  private readonly addresses = inject(AddressService);
  private readonly dialogs = inject(DialogService);
  private readonly store = inject(StoreService);

  /** The service's own list treats a failed read as an empty list, so the first read is made here. */
  protected readonly load = loadAtOnce(() =>
    this.addresses.getNavAddresses().pipe(
      switchMap(({ data }) =>
        this.addresses.addresses$.pipe(
          // If the person can't be read again, the addresses stay on the page.
          filter(() => !!this.store.snapshot().person),
          startWith(data ?? []),
        ),
      ),
    ),
  );

  protected readonly cityLine = cityLine;
  protected readonly getCountryDisplayName = getCountryDisplayName;

  protected modifyAddress(existingAddress?: PersonAddress) {
    this.dialogs.open(ModifyStoredAddress, { autoFocus: '#address-country', data: { existingAddress } });
  }
}
