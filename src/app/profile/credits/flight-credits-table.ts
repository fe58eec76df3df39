import { CurrencyPipe, DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { FlightCredit } from '../../core/account/loyalty-documents';
import { Spinner } from '../../ui/buttons/spinner';

/** Lists each credit with the amount that is left and its last valid day. */
@Component({
  selector: 'shared-feature-loyalty-flight-credits-table',
  imports: [CurrencyPipe, DatePipe, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <table class="w-full text-sm" aria-label="Flight Credits">
      <thead class="border-b border-line text-[0.8125rem] text-muted">
        <tr>
          <th scope="col" class="py-2 text-start font-normal">Date Issued</th>
          <th scope="col" class="py-2 text-start font-normal max-md:hidden">Valid Until</th>
          <th scope="col" class="py-2 text-start font-normal max-md:hidden">Total Issued</th>
          <th scope="col" class="py-2 text-end font-normal">Remaining&nbsp;Credit</th>
        </tr>
      </thead>
      <tbody class="divide-y divide-line">
        @if (loading()) {
          <tr>
            <td colspan="4" class="py-6"><shared-spinner class="mx-auto" color="medium" /></td>
          </tr>
        } @else {
          @for (credit of flightCredits(); track credit.accountCollectionKey) {
            <tr>
              <td class="py-3">
                {{ credit.createdDate | date: 'MMM d, y' : '' : 'en-US' }}
                <span class="block text-[0.8125rem] leading-[1.125rem] text-muted md:hidden">
                  <!-- In UTC, because the device's time zone could shift the date by a day. -->
                  @if (credit.expiration) {
                    <span class="block">Valid Until: {{ credit.expiration | date: 'MMM d, y' : 'UTC' : 'en-US' }}</span>
                  }
                  <span class="block">Total Issued: {{ credit.amount | currency: 'USD' : 'symbol' : '1.2-2' : 'en-US' }}</span>
                </span>
              </td>
              <td class="py-3 max-md:hidden">{{ credit.expiration | date: 'MMM d, y' : 'UTC' : 'en-US' }}</td>
              <td class="py-3 max-md:hidden">{{ credit.amount | currency: 'USD' : 'symbol' : '1.2-2' : 'en-US' }}</td>
              <td class="py-3 text-end align-top text-base font-semibold text-primary">
                {{ credit.available | currency: 'USD' : 'symbol' : '1.2-2' : 'en-US' }}
              </td>
            </tr>
          } @empty {
            <tr>
              <td colspan="4" class="py-6 text-center text-muted">You do not have any flight credits.</td>
            </tr>
          }
        }
      </tbody>
    </table>
  `,
})
export class FlightCreditsTable {
  readonly flightCredits = input<readonly FlightCredit[]>([]);
  readonly loading = input(false);
}
