import type { OnInit } from '@angular/core';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { SharedLinks } from '../../../core/config/shared-links';
import type { AddOn } from '../../../core/model/booking/booking';
import { formatDateTime } from '../../../core/model/time/station-time';
import { AddOnStatus } from '../../../core/model/wire-enums';
import { BrowserService } from '../../../platform/browser/browser-service';
import { ClipboardService } from '../../../platform/device/clipboard-service';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { PhoneNumberPipe } from '../../../ui/format/phone-number-pipe';
import { Copy } from '../../../ui/icons/copy';
import { descriptionLongToJson } from '../car-description';
import { isAvisProvider, isBudgetProvider } from '../car-providers';
import { CarRentalFeatures } from '../offer/car-rental-features';
import { rentalCarAddress } from '../offer/rental-car-address';
import { UiCarIcon } from './ui-car-icon';

const SUPPORT_PAGE = `${SharedLinks.BaseFlytavroLink}${SharedLinks.SupportLink}`;

/** Shows a booking's rental car: the model, the driver, the places and the times. */
@Component({
  selector: 'shared-car-rental-details',
  imports: [ButtonsSecondary, CarRentalFeatures, Copy, Hyperlink, PhoneNumberPipe, UiCarIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  templateUrl: './car-rental-details.html',
})
export class CarRentalDetails implements OnInit {
  private readonly clipboard = inject(ClipboardService);
  private readonly browser = inject(BrowserService);
  private readonly message = failureMessage();

  readonly rental = input.required<AddOn>();
  readonly canEdit = input(true, { transform: booleanAttribute });
  readonly showActions = input(true, { transform: booleanAttribute });
  readonly showConfirmation = input(true, { transform: booleanAttribute });

  readonly handleShowTermsClick = output<AddOn>();
  readonly handleEditClick = output<AddOn>();

  protected readonly supportPage = SUPPORT_PAGE;
  /** The company hasn't said what became of the car. */
  protected readonly statusUnknown = computed(() => this.rental().status === AddOnStatus.Unknown);
  protected readonly order = computed(() => this.rental().order);
  protected readonly confirmation = computed(() => this.rental().summary?.externalReference);

  protected readonly logo = computed(() => {
    const code = this.rental().summary?.supplierCode;
    if (isAvisProvider(code)) return { file: 'avis.svg', name: 'Avis' };
    return isBudgetProvider(code) ? { file: 'budget_logo.svg', name: 'Budget' } : undefined;
  });
  protected readonly category = computed(() => this.order()?.details?.[3]?.description ?? '');
  /** Cuts off the company, its code and the category, which come before the model. */
  protected readonly model = computed(() => (this.order()?.productDescription ?? '').split(' ').slice(3).join(' '));
  protected readonly features = computed(() => descriptionLongToJson(this.order()?.description));
  protected readonly transmission = computed(() => {
    const isAutomatic = this.order()?.details?.some(({ description }) => description?.toLowerCase().includes('automatic'));
    return `${isAutomatic ? 'Automatic' : 'Manual'} Transmission`;
  });
  protected readonly driver = computed(() => this.order()?.participants?.[0]?.value);
  protected readonly town = computed(() => rentalCarAddress(this.order()?.address));
  protected readonly phone = computed(() => this.order()?.phoneNumbers?.[0]?.number);
  protected readonly stops = computed(() =>
    ['Rental Pick-Up', 'Rental Drop-off'].map((title, i) => {
      const { code, usageDate } = this.order()?.locations?.[i] ?? {};
      return { title, code, day: formatDateTime(usageDate, 'MMM DD'), time: formatDateTime(usageDate, 'MM/DD/YYYY hh:mm A') };
    }),
  );
  protected readonly days = computed(() =>
    this.stops()
      .map(({ day }) => day)
      .join(' - '),
  );

  ngOnInit() {
    if (!this.statusUnknown()) return;
    this.message.tell(`We encountered a technical issue with your car rental. Please contact our team at ${SUPPORT_PAGE} for details.`);
  }

  copyConfirmationNumberToClipboard(number: string) {
    this.clipboard.copy(number, 'Rental car confirmation number copied!', NotificationType.Success);
  }

  protected openSupport(event: Event) {
    event.preventDefault();
    void this.browser.openPage(SUPPORT_PAGE, {
      utmTags: [
        { tag: 'utm_campaign', value: 'car-rental-details' },
        { tag: 'utm_content', value: 'support_team' },
      ],
    });
  }
}
