import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** One guest, or the infant on a guest's lap. */
@Component({
  selector: 'shared-guest-summary-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class.pl-12]': 'infant()', '[attr.data-index]': 'index()' },
  template: `
    <p class="text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted uppercase">
      {{ infant() ? 'Infant Guest' : 'Guest ' + (index() + 1) }}
    </p>
    <p class="font-heading text-[1.0625rem] leading-6 font-semibold text-ink-navy">{{ passengerName() }}</p>
    <p class="text-sm leading-5 text-muted @xl:hidden">{{ facts() }}</p>
    <dl class="mt-2 hidden grid-cols-4 gap-3 @xl:grid">
      <!-- Empty columns keep an infant's details aligned with the guest's. -->
      @for (fact of columns(); track $index) {
        <div>
          <dt class="text-[0.6875rem] leading-4 font-semibold tracking-wide text-muted">{{ fact?.label }}</dt>
          <dd class="text-sm leading-5">{{ fact?.value }}</dd>
        </div>
      }
    </dl>
    @if (specialAssistanceSsrs()?.length) {
      <div class="mt-1 text-sm leading-5">
        Special Assistance:
        <ul class="list-disc pl-5">
          @for (title of specialAssistanceSsrs(); track title) {
            <li>{{ title }}</li>
          }
        </ul>
      </div>
    }
  `,
})
export class GuestSummaryRow {
  readonly index = input.required<number>();
  readonly passengerName = input.required<string>();
  readonly accountNumber = input('');
  /** MM/DD/YYYY */
  readonly dob = input('');
  readonly gender = input<string | null>();
  readonly travelerNumber = input('');
  readonly infant = input(false, { transform: booleanAttribute });
  readonly specialAssistanceSsrs = input<readonly string[]>();

  protected readonly facts = computed(() => [this.dob(), this.gender()].filter(Boolean).join(', '));
  protected readonly columns = computed(() => [
    this.infant() ? null : { label: 'LOYALTY #', value: this.accountNumber() },
    { label: 'DATE OF BIRTH', value: this.dob() },
    { label: 'GENDER', value: this.gender() },
    this.infant() ? null : { label: 'KNOWN TRAVELER NUMBER', value: this.travelerNumber() },
  ]);
}
