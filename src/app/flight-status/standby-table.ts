/*
 * Renders a table with one row per standby guest, from inputs alone and without state of its own.
 * The right-hand cell shows the seat if there is one, otherwise a check mark for a guest who has
 * checked in, and stays blank if neither applies.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { StandbyGuest } from '../core/booking/my-trips-documents';
import { CheckMarkIconV2 } from '../ui/icons/check-mark-icon-v2';

/** Lists standby guests, and who of them has received a seat. */
@Component({
  selector: 'app-standby-table',
  imports: [CheckMarkIconV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <table class="w-full text-left text-sm">
      <thead>
        <tr class="text-xs tracking-wide text-muted uppercase">
          <th scope="col" class="py-1 font-semibold">Name</th>
          <th scope="col" class="py-1 text-right font-semibold">Checked In / Seat</th>
        </tr>
      </thead>
      <tbody>
        @for (guest of guests(); track $index) {
          <tr class="border-t border-line">
            <td class="py-2 uppercase">{{ guest.last }}/{{ guest.first }}</td>
            <td class="py-2">
              <span class="flex justify-end">
                @if (guest.seat) {
                  {{ guest.seat }}
                } @else if (guest.checkedIn) {
                  <span class="sr-only">Checked in</span>
                  <shared-check-mark-icon-v2 width="24" height="24" color="#030712" aria-hidden="true" />
                }
              </span>
            </td>
          </tr>
        } @empty {
          @if (emptyText()) {
            <tr class="border-t border-line">
              <td colspan="2" class="py-2">{{ emptyText() }}</td>
            </tr>
          }
        }
      </tbody>
    </table>
  `,
})
export class StandbyTable {
  /**
   * Rows are tracked by position, so two guests with the same name cause no clash.
   */
  readonly guests = input.required<readonly StandbyGuest[]>();
  /**
   * Shown in a single row across both columns when the list has no guests. If left out, just the
   * header remains.
   */
  readonly emptyText = input('');
}
