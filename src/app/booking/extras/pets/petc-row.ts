import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import { CheckboxV2Component } from '../../../ui/checkbox/checkbox-v2-component';
import { ErrorMessages } from '../../../ui/form-field/error-messages';
import { FormSelect } from '../../../ui/select/form-select';
import type { PetRow } from './petc-limits';

export interface GuestOption {
  paxKey: string;
  name: string;
  isChosen: boolean;
  /** Empty if the guest may have a pet. */
  reason: string;
  disabled: boolean;
}

export interface FlightOption {
  journeyKey: string;
  destination: string;
  isChosen: boolean;
  /** Empty if the flight can be chosen. */
  reason: string;
}

/** One pet: the guest it travels with, and its flights. */
@Component({
  selector: 'app-petc-row',
  imports: [CheckboxV2Component, ErrorMessages, FormSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-form-select [label]="'Pet ' + number() + ': Travel companion guest *'" [for]="selectId()">
      <select
        #guest
        required
        [id]="selectId()"
        [attr.aria-label]="'Select travel companion for Pet ' + number()"
        [disabled]="guests().length === 1"
        (change)="guestChosen.emit(guest.value)"
      >
        @for (choice of guests(); track choice.paxKey) {
          <option [value]="choice.paxKey" [selected]="choice.isChosen" [disabled]="choice.disabled">
            {{ choice.name }} {{ choice.reason }}
          </option>
        }
      </select>
    </shared-form-select>
    @if (flights().length > 1) {
      <fieldset class="mt-4" [class.ng-invalid]="state().isInvalid" [attr.aria-describedby]="errorId()">
        <legend class="mb-2 text-sm" [class]="showsError() ? 'text-danger' : 'text-ink-navy'">
          Select which flights your pet will accompany you on
        </legend>
        <ul class="rounded-xl border px-3 py-1" [class]="showsError() ? 'border-danger' : 'border-line'">
          @for (flight of flights(); track flight.journeyKey) {
            <li class="py-3">
              <shared-checkbox-v2
                labelSize="md"
                [labelText]="'Flight to ' + flight.destination"
                [checked]="flight.isChosen"
                [disabled]="!!flight.reason"
                (isChecked)="flightChosen.emit({ journeyKey: flight.journeyKey, isChosen: $event })"
              />
              @if (flight.reason) {
                <p class="ms-8 mt-1 text-[0.8125rem] leading-[1.125rem] text-muted">{{ flight.reason }}</p>
              }
            </li>
          }
        </ul>
        <app-error-messages [id]="errorId()" [messages]="showsError() ? ['At least one flight must be selected.'] : []" />
      </fieldset>
    } @else if (flights()[0]; as flight) {
      <p class="mt-2 text-sm text-muted">On the flight to {{ flight.destination }}</p>
    }
  `,
})
export class PetcRow {
  /** Starts at 1. */
  readonly number = input.required<number>();
  readonly control = input.required<FormControl<PetRow>>();
  readonly guests = input.required<readonly GuestOption[]>();
  readonly flights = input.required<readonly FlightOption[]>();

  readonly guestChosen = output<string>();
  readonly flightChosen = output<{ journeyKey: string; isChosen: boolean }>();

  /** The page scrolls to the first element with the class "ng-invalid" when it can't be saved. */
  protected readonly state = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => ({ isInvalid: control.invalid, isTouched: control.touched })),
        ),
      ),
    ),
    { initialValue: { isInvalid: false, isTouched: false } },
  );
  protected readonly showsError = () => this.state().isInvalid && this.state().isTouched;
  protected readonly selectId = () => `passenger-${this.number()}-select`;
  protected readonly errorId = () => `passenger-${this.number()}-flights-error`;
}
