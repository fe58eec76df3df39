import { booleanAttribute, ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ModalLayout } from '../../../ui/modal/modal-layout';
import { TravelCommerceService } from '../travel-commerce-service';
import { EditDriverForm } from './edit-driver-form';

/** A full-screen form for the driver of the rental car. */
@Component({
  selector: 'booking-mobile-tc-edit-driver-modal',
  imports: [EditDriverForm, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout whiteBackground borderRadius="0" headerTopPadding="0" headerBottomPadding="16">
      <h2 header-content class="text-xl">Driver Information</h2>
      <shared-edit-driver-form
        body-content
        class="px-4 pt-4 pb-8"
        [driver]="driver() ?? null"
        [validateOnOpen]="validateOnOpen()"
        (closeModalEmit)="closeModal()"
        (continueAfterSave)="goOn()"
      />
    </booking-mobile-modal-layout>
  `,
})
export class EditDriverModal {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Shows missing details at once, and continues after the driver is saved. */
  readonly validateOnOpen = input(false, { transform: booleanAttribute });
  /** Continues with what the traveller was about to do. */
  readonly continueToCheckout = input<() => unknown>();

  protected readonly driver = toSignal(inject(TravelCommerceService).carDriver$);
  private closed: Promise<unknown> = Promise.resolve();

  closeModal() {
    this.closed = this.host.closest('ion-modal')?.dismiss() ?? Promise.resolve();
    return this.closed;
  }

  /** Waits until the modal is gone, or it would be in the way of the next one. */
  protected goOn() {
    const continueToCheckout = this.continueToCheckout();
    void this.closed.then(() => continueToCheckout?.());
  }
}
