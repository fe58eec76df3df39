import { computed, Directive, inject, input, linkedSignal } from '@angular/core';
import { getPageGuests } from '../../booking/bags/page-guests';
import type { Journey } from '../../core/model/booking/booking';
import { ModalController } from '../../ui/modal/modal-controller';
import { PaymentService } from '../purchase/payment-service';

/** The base of the lists of bags and seats. They show one journey at a time, and lead back to where it can be changed. */
@Directive()
export abstract class JourneyInView {
  private readonly payment = inject(PaymentService);
  private readonly modals = inject(ModalController);

  /** Set if only this journey is being changed: the list then hides the others, and can't be edited. */
  readonly adjustingJourneyKey = input<string>();
  /** The keys of the journeys that the traveller can edit from here. The list begins with the first of them. Without it, all of them. */
  readonly editableKeys = input<readonly string[]>();

  protected readonly booking = this.payment.booking;
  protected readonly stationInformation = this.payment.stationInformation;
  protected readonly journeys = computed(() => {
    const [all, only] = [this.booking()?.journeys ?? [], this.adjustingJourneyKey()];
    return only ? all.filter(({ journeyKey }) => journeyKey === only) : all;
  });
  private readonly firstIndex = computed(() => {
    const [first] = this.editableKeys() ?? [];
    return Math.max(
      this.journeys().findIndex(({ journeyKey }) => journeyKey === first),
      0,
    );
  });
  protected readonly index = linkedSignal(() => this.firstIndex());
  protected readonly journey = computed(() => this.journeys()[this.index()]);
  protected readonly canEdit = computed(() => !!this.journey() && this.isEditable(this.journey()!));
  protected readonly isReturn = computed(() => !!this.journey() && this.journey() !== this.booking()?.journeys[0]);
  protected readonly passengers = computed(() => getPageGuests(this.booking() ?? { journeys: [], passengers: [] }, null));

  /** Closes the list. Its result is the key of the journey on which the traveller wants to continue. */
  protected edit() {
    void this.modals.dismiss(this.journey()?.journeyKey);
  }

  private isEditable({ journeyKey }: Journey) {
    return this.editableKeys()?.includes(journeyKey) ?? true;
  }
}
