import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { SelectBenefitsReminderService } from '../select-benefits/select-benefits-reminder-service';
import { ProfileTavropointActivity } from './profile-tavropoint-activity';

/** The account page for a member's points. */
@Component({
  selector: 'booking-mobile-tavropoint-activity',
  imports: [ProfileTavropointActivity],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<shared-profile-tavropoint-activity [bookingRoute]="bookingRoute" />`,
})
export class TavropointActivityComponent {
  protected readonly bookingRoute = MobileBookingRoutes.Base;

  constructor() {
    inject(SelectBenefitsReminderService).showIfEligible(true);
  }
}
