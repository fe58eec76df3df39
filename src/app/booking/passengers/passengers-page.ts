import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { Router, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { tap } from 'rxjs';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import type { Booking } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { balancesOf, flowOf, nextStep } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { TripSum } from '../../travel-commerce/trip-sum';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { findFirstMistake, leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { MistakeSummary } from '../../ui/form-field/mistake-summary';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';
import { TopNavbar } from '../../ui/header/top-navbar';
import { inSlices } from '../../ui/in-slices';
import { AlertButtonRole } from '../../ui/modal/alert-button';
import { AlertService } from '../../ui/modal/alert-service';
import { FlowNavigation } from '../../ui/page/flow-navigation';
import { loadEachVisit } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { TotalBar } from '../../widgets/total-bar/total-bar';
import { SpecialAssistanceService } from '../assistance/special-assistance-service';
import { EditSearchService } from '../results/edit-search-service';
import { InternationalService } from '../results/international-service';
import { ModifySearchContainer } from '../search/modify/modify-search-container';
import { searchInHeader } from '../search/modify/search-in-header';
import { ExitRowNotice } from '../seats/prompts/exit-row-notice';
import { ContactForm } from './contact-form/contact-form';
import type { GuestAlert } from './guest-checks';
import { findGuestAlert } from './guest-checks';
import { haveGuestsChanged } from './guest-drafts';
import { GuestForms } from './guest-forms';
import { FORMER_DRIVER, GuestSave } from './guest-save';
import { GuestsLoad } from './guests-load';
import { SavedContacts } from './new-saved-contacts';
import { PassengerForm } from './passenger-form/passenger-form';

/** Asks who is flying and who the contact is, and saves both. */
@Component({
  selector: 'app-passengers',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ContactForm,
    InternationalGovBanner,
    IonContent,
    LoadState,
    MistakeSummary,
    ModifySearchContainer,
    PassengerForm,
    ReactiveFormsModule,
    RouterLink,
    ScrollToInvalidControl,
    Sky,
    TopNavbar,
    TotalBar,
  ],
  providers: [GuestForms],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './passengers-page.html',
})
export class PassengersPage {
  protected readonly forms = inject(GuestForms);
  private readonly guestsLoad = inject(GuestsLoad);
  private readonly guestSave = inject(GuestSave);
  private readonly savedContacts = inject(SavedContacts);
  private readonly assistance = inject(SpecialAssistanceService);
  private readonly exitRows = inject(ExitRowNotice);
  private readonly alerts = inject(AlertService);
  private readonly router = inject(Router);
  private readonly flowNavigation = inject(FlowNavigation);
  protected readonly searchForm = inject(EditSearchService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  protected readonly load = loadEachVisit(() => this.read());
  /** With many guests, drawing all forms at once would block a slow phone. */
  protected readonly drawnGuests = inSlices(this.forms.guests, 1);
  private readonly writes = pageWrites({ exist: haveGuestsChanged, drop: () => this.forms.dropChanges() });
  protected readonly loadingNext = this.writes.isBusy;
  /** Turned on when the traveller submits a form with errors. */
  protected readonly showAllPassengerDetails = signal(false);

  protected readonly routes = MobileBookingRoutes;
  protected readonly isRedesigned = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  private readonly flow = signal(Flows.NewBooking);
  private readonly hasSearchInHeader = searchInHeader();
  protected readonly showModifySearch = computed(() => this.hasSearchInHeader() && this.flow() === Flows.NewBooking);
  protected readonly needsApproval = inject(InternationalService).doesBookingRequireGovBanner;
  private readonly searchLine = viewChild(ModifySearchContainer);
  protected readonly sum = inject(TripSum);

  protected updateAndSubmit() {
    if (this.loadingNext() || !this.canSubmit()) return;
    this.forms.keep();
    const values = this.forms.guests().map(({ value }) => value);
    this.savedContacts.saveContacts(values, this.forms.companions());
    this.writes.run(this.guestSave.save(values, this.forms.contact), {
      done: (booking) => this.goOn(booking),
      failed: (failure) =>
        failure === FORMER_DRIVER
          ? "Your guests are saved, but the rental company isn't answering, so your car still has its former driver. Please try again."
          : 'We are unable to complete this request. Please try again.',
    });
  }

  protected modifySearch() {
    const line = this.searchLine();
    if (line) line.modifyPressed.next();
    else this.searchForm.editSearchCriteria();
  }

  private read() {
    this.flow.set(flowOf(this.router.url));
    this.forms.clear();
    this.showAllPassengerDetails.set(false);
    let isStarted = false;
    return this.guestsLoad.read().pipe(
      tap((entry) => {
        if (!entry) return;
        this.forms.take(entry);
        if (!isStarted) this.assistance.init(false, this.forms.keptAssistance);
        isStarted = true;
      }),
    );
  }

  private canSubmit(): boolean {
    const form = this.forms.parentForm();
    const booking = this.forms.booking();
    if (!form || !booking) return false;
    if (form.invalid) {
      this.showAllPassengerDetails.set(true);
      this.forms.guests().forEach((guest) => guest.openWhatIsWrong());
      form.markAllAsTouched();
      return false;
    }
    const alert = findGuestAlert(
      booking,
      this.forms.guests().map(({ value }) => value),
    );
    if (alert) {
      void this.tell(alert);
      return false;
    }
    if (this.assistance.validateSubOptions()) return true;
    leadToMistake(() => findFirstMistake(this.element), this.behavior);
    return false;
  }

  private async tell({ modalName, header, message }: GuestAlert) {
    const alert = await this.alerts.create({ modalName, header, message, buttons: [{ text: 'Dismiss', role: AlertButtonRole.Confirm }] });
    await alert.present();
  }

  private async goOn(booking: Booking) {
    const step = nextStep(this.router.url, balancesOf(booking));
    const hasLed = typeof step === 'object' && (await this.flowNavigation.open(step));
    // The seats were chosen before the guests had a birthday or needed assistance.
    if (hasLed)
      void this.exitRows.showFor(booking, MobileBookingRoutes.Seats, this.flow() === Flows.QuickEdit ? { flow: this.flow() } : {});
    return hasLed;
  }
}
