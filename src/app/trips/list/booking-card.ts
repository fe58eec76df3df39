/*
 * Draws a trip as a link with a picture, dates, chips and an optional alert. Everything shown is
 * derived from the inputs by computed signals, and the only state of its own is whether the
 * picture failed to load. A plain click is reported to the parent, which navigates, while a click
 * that opens a new tab is left to the browser and the link's address.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import defaultPicture from '../../../../public/assets/images/default_postcard.svg' with { loader: 'dataurl' };
import { StatusAlertType } from '../../core/booking/my-trips-documents';
import { formatDateTime } from '../../core/model/time/station-time';
import { ExclamationCircleV3 } from '../../ui/icons/exclamation-circle-v3';
import { OutboundIcon } from '../../ui/icons/outbound-icon';
import { SimpleCalendarIcon } from '../../ui/icons/simple-calendar-icon';
import { opensNewTab } from '../../ui/page/opens-new-tab';
import type { PostcardImage } from '../trip/my-trips-cache-keys';
import { CarIcon } from './car-icon';
import { HotelIcon } from './hotel-icon';

const DAY = 'ddd, MMM D';

/**
 * Colours for a type without an entry in the styles below, such as info, and for an alert without
 * a type.
 */
const PLAIN = 'bg-tint-strong text-ink-navy';

const STYLES: Partial<Record<StatusAlertType, string>> = {
  [StatusAlertType.alert]: 'bg-red-50 text-red-800',
  [StatusAlertType.warn]: 'bg-gold-50 text-gold-700',
  [StatusAlertType.early]: 'bg-tint text-primary-dark',
};

/**
 * The trailing space belongs to the prefix: a delay of "45 minutes" becomes "Delayed: 45 minutes".
 * Other types get no prefix, so "Canceled" is shown as it came.
 */
const PREFIXES: Partial<Record<StatusAlertType, string>> = {
  [StatusAlertType.early]: 'Early: ',
  [StatusAlertType.warn]: 'Delayed: ',
};

/** One trip in the list, with its destination, dates, parts and alerts. */
@Component({
  selector: 'shared-booking-card',
  imports: [CarIcon, ExclamationCircleV3, HotelIcon, OutboundIcon, SimpleCalendarIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './booking-card.html',
  styles: `
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 6px;
      font-size: 0.75rem;
      font-weight: 600;
      line-height: 1rem;
      color: var(--color-navy);

      > span {
        display: flex;
        gap: 4px;
        align-items: center;
        padding: 4px 8px 4px 6px;
        background: var(--color-tint);
        border-radius: 999px;
      }

      span > * {
        width: 16px;
        height: 16px;
      }
    }
  `,
})
export class BookingCard {
  readonly postcardImage = input.required<PostcardImage>();
  readonly destination = input.required<string>();
  /**
   * Required inputs may still be null. A parent has to bind them even if it has no value.
   */
  readonly firstDate = input.required<string | null | undefined>();
  readonly lastDate = input.required<string | null | undefined>();
  readonly isPastTrip = input.required<boolean>();
  readonly statusAlert = input.required<string | null | undefined>();
  readonly statusType = input.required<StatusAlertType | null | undefined>();
  readonly showFlightChip = input.required<boolean>();
  readonly showHotelChip = input.required<boolean>();
  readonly showCarChip = input.required<boolean>();

  /** The trip's page, for travellers who open it in a new tab. */
  readonly address = input.required<string>();

  readonly cardClicked = output();

  /** Without a network, a browser can't load pictures. Then the card shows the one that came with the script. */
  protected readonly isPictureLost = linkedSignal({ source: this.postcardImage, computation: () => false });
  /**
   * Replaces both sizes together, so the card can't fall back to another address that fails as
   * well. A new postcard image resets the flag to false, and the new picture gets its own attempt.
   */
  protected readonly picture = computed(() =>
    this.isPictureLost() ? { url: defaultPicture, mobileUrl: defaultPicture } : this.postcardImage(),
  );

  protected open(event: MouseEvent) {
    // Must return before the default is prevented, or the browser wouldn't open the tab.
    if (opensNewTab(event)) return;
    // Without this the browser would follow the link itself, in addition to the parent's
    // navigation.
    event.preventDefault();
    this.cardClicked.emit();
  }

  protected readonly dates = computed(() => {
    const [first, last] = [this.firstDate(), this.lastDate()];
    // Compares the raw strings and not the days. Equal values give one date, "Fri, Jun 11", and
    // different ones give a range, "Fri, Jun 11 - Thu, Jun 17".
    return (first === last ? [first] : [first, last]).map((date) => formatDateTime(date, DAY)).join(' - ');
  });
  /**
   * An alert without a type counts as info, which has no entry, so it ends up with the plain
   * colours.
   */
  protected readonly statusAlertStyles = computed(() => STYLES[this.statusType() ?? StatusAlertType.info] ?? PLAIN);
  protected readonly statusPrefix = computed(() => PREFIXES[this.statusType() ?? StatusAlertType.info] ?? '');
}
