/*
 * Lists forbidden items and leads on to the next step of check-in once the guest continues. The
 * check-in service decides which page comes next; this class runs that call through the page's
 * writes, which also supply the button's busy state. Going back leads to the guest information
 * with the query parameters of the current URL.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, tap } from 'rxjs';
import { SharedLinks } from '../../core/config/shared-links';
import { MobileCheckInRoutes } from '../../core/navigation/routes';
import { BrowserService } from '../../platform/browser/browser-service';
import { ErrorService } from '../../platform/errors/error-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageWrites } from '../../ui/page/page-writes';
import { Sky } from '../../ui/sky/sky';
import { CheckInService } from '../flow/check-in-service';
import { MSG_UNABLE_TO_CHECKIN } from '../flow/unable-to-check-in';

/** Shows the guests what they must not bring on board. Continuing counts as their acknowledgement. */
@Component({
  selector: 'app-check-in-acknowledge',
  imports: [ButtonsLoading, ButtonsPrimary, Hyperlink, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './check-in-acknowledge-page.html',
})
export class CheckInAcknowledgePage {
  private readonly checkIn = inject(CheckInService);
  private readonly browser = inject(BrowserService);
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly writes = pageWrites();
  protected readonly buttonLoading = this.writes.isBusy;

  protected readonly links = SharedLinks;
  /**
   * Labels and icon names are paired by hand: 'Weapons' goes with 'Handgun', so neither can be
   * derived from the other.
   */
  protected readonly items = [
    { label: 'Weapons', icon: 'Handgun' },
    { label: 'Compressed Gas', icon: 'Gas' },
    { label: 'Fireworks', icon: 'Fireworks' },
    { label: 'Household Items', icon: 'Household' },
    { label: 'Flammable Liquids or Solids', icon: 'Flammable' },
    { label: 'Corrosives', icon: 'Corrosive' },
    { label: 'Lithium Batteries', icon: 'Batteries' },
    { label: 'Other Dangerous Items', icon: 'Dangerous' },
  ];

  constructor() {
    // Passed as a function, so the URL is read when the guest goes back and not when the page is
    // built.
    ownWayBack(() => this.navigateBack());
  }

  protected navigateBack() {
    // Taken from the router's current URL and handed on, because navigating by path alone would
    // drop the parameters.
    const { queryParams } = this.router.parseUrl(this.router.url);
    void this.navigation.navigateBack([MobileCheckInRoutes.GuestInfo], { queryParams });
  }

  protected openPage(link: string) {
    void this.browser.openPage(link);
  }

  protected hazardousMaterialsAcknowledge() {
    // The defer holds the call back until the writes subscribe, and turns an exception thrown by
    // the call itself into an error of the stream. The tap reports a failure without swallowing
    // it, so it still reaches run.
    const next$ = defer(() => this.checkIn.determineNextPageAndNavigate()).pipe(
      tap({ error: (failure: unknown) => this.errors.processError(failure) }),
    );
    // hasLed, the service's own result, is passed on unchanged as the outcome of the write; the
    // message is for a failed one.
    this.writes.run(next$, { done: (hasLed) => Promise.resolve(hasLed), failed: MSG_UNABLE_TO_CHECKIN });
  }
}
