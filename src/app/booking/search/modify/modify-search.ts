import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowLongLeft, heroArrowLongRight, heroCalendarDays, heroUserGroup } from '@ng-icons/heroicons/outline';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { formatDateTime } from '../../../core/model/time/station-time';
import { countGuests } from '../past-searches';

/** A search in one line: route, days and guests. Pressing it requests a change. */
@Component({
  selector: 'shared-modify-search',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span class="route">
      {{ search().origin }}
      <span class="arrows">
        <ng-icon size="16px" [svg]="icons.there" />
        @if (search().endDate) {
          <ng-icon size="16px" [svg]="icons.back" />
        }
      </span>
      {{ search().destination }}
    </span>
    <span class="part"><ng-icon size="16px" [svg]="icons.dates" />{{ dates() }}</span>
    <span class="part"><ng-icon size="16px" [svg]="icons.guests" />{{ guests() }}</span>
    @if (!readOnly()) {
      <button type="button" [attr.aria-expanded]="expanded()">Modify</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      /* Stays on one line unless the text is enlarged. */
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      column-gap: 6px;
      min-height: 2.75rem;
      font-size: clamp(0.71875rem, 3.6vw, 0.875rem);
      line-height: 1.25rem;
      white-space: nowrap;
    }

    :host(.changeable) {
      cursor: pointer;
    }

    .route,
    .part {
      display: flex;
      align-items: center;
      gap: 6px;
    }

    .route,
    button {
      font: 600 1em/1.25rem var(--font-heading);
    }

    .arrows {
      display: grid;

      > * + * {
        margin-top: -8px;
      }
    }

    button {
      min-height: 44px;
      color: var(--color-primary);
    }

    @media (max-width: 39.99875rem) {
      .part > ng-icon {
        display: none;
      }
    }
  `,
  host: { '[class.changeable]': '!readOnly()', '(click)': 'readOnly() || modifyClick.emit()' },
})
export class ModifySearch {
  readonly search = input.required<AvailabilityRequest>();
  readonly readOnly = input(false, { transform: booleanAttribute });
  readonly expanded = input(false);

  readonly modifyClick = output();

  protected readonly icons = {
    there: heroArrowLongRight,
    back: heroArrowLongLeft,
    dates: heroCalendarDays,
    guests: heroUserGroup,
  };
  protected readonly dates = computed(() => {
    const { beginDate, endDate } = this.search();
    const month = (date: string) => formatDateTime(date, 'M');
    const departure = formatDateTime(beginDate, 'MMM D');
    return endDate ? `${departure} - ${formatDateTime(endDate, month(endDate) === month(beginDate) ? 'D' : 'MMM D')}` : departure;
  });
  protected readonly guests = computed(() => {
    const count = countGuests(this.search());
    return count === 1 ? '1 Guest' : `${count} Guests`;
  });
}
