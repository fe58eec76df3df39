import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { finalize, forkJoin, map, of, startWith, switchMap, takeUntil } from 'rxjs';
import type { TravelCommerceParticipant } from '../../../core/model/booking/purchase';
import { OrderItemType } from '../../../core/model/booking/purchase';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { StoreService } from '../../../core/state/store-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { EmailInput } from '../../../ui/form-field/email-input';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { dateTextMask } from '../../../ui/masks/date-text-mask';
import { StillWhile } from '../../../ui/still-while';
import { PhoneNumberInput } from '../../../widgets/phone-input/phone-number-input';
import { TcOrderService } from '../../api/tc-order-service';
import { findPreCommitItems } from '../car-items';
import { TravelCommerceService } from '../travel-commerce-service';
import { driverForm, typedDriver } from './driver-fields';

/** Asks who drives the rental car in the order, and saves the driver there. */
@Component({
  selector: 'shared-edit-driver-form',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    EmailInput,
    FieldLabel,
    FormField,
    MaskitoDirective,
    PhoneNumberInput,
    ReactiveFormsModule,
    StillWhile,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './edit-driver-form.html',
})
export class EditDriverForm {
  private readonly cars = inject(TravelCommerceService);
  private readonly orders = inject(TcOrderService);
  private readonly store = inject(StoreService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly message = failureMessage(this.destroyRef);

  readonly driver = input.required<TravelCommerceParticipant | null>();
  /** Shows missing details at once, because the car can't be paid for until the driver is complete. */
  readonly validateOnOpen = input(false, { transform: booleanAttribute });

  readonly closeModalEmit = output();
  readonly continueAfterSave = output();

  protected readonly form = computed(() => {
    const form = driverForm(this.driver());
    if (this.validateOnOpen()) form.markAllAsTouched();
    return form;
  });
  protected readonly canSave = toSignal(
    toObservable(this.form).pipe(
      switchMap((form) =>
        form.events.pipe(
          startWith(null),
          map(() => form.valid && form.dirty),
        ),
      ),
    ),
    { initialValue: false },
  );
  protected readonly isSaving = signal(false);

  protected readonly countries = toSignal(this.store.countryListFiltered$, { initialValue: [] });
  protected readonly hasKeyboards = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HtmlInputTypes);
  protected readonly dateMask = dateTextMask;
  protected readonly birthYearText = { validBirthYear: 'Please enter a valid date formatted as MM/DD/YYYY' };

  protected save() {
    if (!this.canSave() || this.isSaving()) return;
    this.isSaving.set(true);
    this.message.close();
    this.write()
      .pipe(
        finalize(() => this.isSaving.set(false)),
        // A save that has begun ends even if the form has closed, but must not name a driver for the next trip.
        takeUntil(this.store.bookingReset$),
      )
      .subscribe({
        next: (driver) => {
          this.cars.setCarDriver(driver);
          if (this.destroyRef.destroyed) return;
          this.closeModalEmit.emit();
          if (this.validateOnOpen()) this.continueAfterSave.emit();
        },
        error: (failure) => this.tellFailure(failure),
      });
  }

  /** Sends the driver to the airline, and the first time also as the customer. */
  private write() {
    const { orderInState } = this.cars;
    return (orderInState ? of(orderInState) : this.cars.fetchOrderRace()).pipe(
      switchMap((order) => {
        const [car] = findPreCommitItems(order?.orderItemList, OrderItemType.CAR);
        const participant = car?.orderItemParticipantList?.find(({ isPrimary }) => isPrimary);
        if (!car?.key || !participant) throw new Error('The order holds no car that waits for its driver');
        const driver = typedDriver(participant, this.form(), this.driver());
        const customer$ = order?.orderCustomer ? of(null) : this.orders.setOrderCustomer(driver);
        return forkJoin([customer$, this.orders.updateOrderParticipants(car.key, [driver])]).pipe(map(() => driver));
      }),
    );
  }

  private tellFailure(failure: unknown) {
    this.message.tell('An error occurred while saving your driver information. Please try again.', { failure, timeout: 5000 });
  }
}
