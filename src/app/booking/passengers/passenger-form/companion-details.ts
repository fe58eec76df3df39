import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, switchMap } from 'rxjs';
import { phoneText } from '../../../core/model/forms/typed-phone';
import { formatPhoneNumber } from '../../../ui/format/phone-number-pipe';
import { ChevronIcon } from '../../../ui/icons/chevron-icon';
import type { Guest } from './guest';

/** Shows the details of the companion who takes a guest's place. On phones they are collapsed at first. */
@Component({
  selector: 'app-companion-details',
  imports: [ChevronIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <button
      type="button"
      class="flex min-h-11 items-center gap-1 text-sm font-semibold text-primary md:hidden"
      [attr.aria-expanded]="showPassengerInfo()"
      [attr.aria-controls]="id()"
      (click)="toggleDetailDisplay()"
    >
      {{ showPassengerInfo() ? 'Hide' : 'View' }} Guest Info
      <shared-chevron-icon variant="mini" [class]="showPassengerInfo() ? '-rotate-90' : 'rotate-90'" />
    </button>
    <dl class="grid grid-cols-2 gap-x-4 gap-y-3 pt-1 md:grid" [id]="id()" [class.hidden]="!showPassengerInfo()">
      @for (detail of details(); track detail.label) {
        <div class="min-w-0" [class.max-md:col-span-2]="detail.isLong">
          <dt class="text-[0.75rem] leading-[1.125rem] text-muted">{{ detail.label }}</dt>
          <dd class="font-semibold wrap-anywhere">{{ detail.text }}</dd>
        </div>
      }
    </dl>
  `,
})
export class CompanionDetails {
  readonly guest = input.required<Guest>();
  readonly isOpen = input(false);

  protected readonly id = computed(() => `guest-info-${this.guest().passengerIndex}`);
  protected readonly showPassengerInfo = linkedSignal(() => this.isOpen());
  private readonly value = toSignal(
    toObservable(this.guest).pipe(
      switchMap(({ group }) =>
        group.valueChanges.pipe(
          startWith(null),
          map(() => group.getRawValue()),
        ),
      ),
    ),
  );
  protected readonly details = computed(() => {
    const value = this.value();
    if (!value) return [];
    return [
      { label: 'Legal First Name', text: value.firstName },
      { label: 'Legal Middle Name', text: value.middleName },
      { label: 'Legal Last Name', text: value.lastName },
      { label: 'Gender', text: value.gender },
      { label: 'Date of Birth', text: value.dateOfBirth },
      { label: 'Email', text: value.email, isLong: true },
      { label: 'Phone Number', text: formatPhoneNumber(phoneText(value.phoneNumber)) },
      { label: 'Known Traveler Number', text: value.knownTravelerNumber },
    ].filter(({ text }) => text);
  });

  protected toggleDetailDisplay() {
    this.showPassengerInfo.update((isShown) => !isShown);
  }
}
