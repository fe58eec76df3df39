/*
 * Places the benefit chooser in an Ionic page and ties it to the page's life cycle. Before each
 * entry the chooser begins afresh, and after the entry the page scrolls to the top. The chooser's
 * own scroll requests end here too, because the scrolling ion-content belongs to this page.
 */
import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { MobileProfileRoutes } from '../../../core/navigation/routes';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { Sky } from '../../../ui/sky/sky';
import { SelectBenefits } from './select-benefits';

/** The page where members choose the benefits that come with their levels. */
@Component({
  selector: 'app-select-benefits',
  imports: [IonContent, SelectBenefits, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(ionViewWillEnter)': 'selectBenefits()?.begin()', '(ionViewDidEnter)': 'scrollToTop()' },
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar headerTitle="TAVRY SELECT BENEFITS" theme="sky-blue" showBackButton [defaultHref]="dashboard" />
        </app-sky>
        <div class="page-column page-column-wide">
          <shared-select-benefits isMobileApp (scrollToTop)="scrollToTop()" />
        </div>
      </div>
    </ion-content>
  `,
})
export class SelectBenefitsPage {
  private readonly content = viewChild.required(IonContent);
  protected readonly selectBenefits = viewChild(SelectBenefits);
  protected readonly dashboard = MobileProfileRoutes.LoyaltyDashboard;

  /**
   * Passes the chooser's answer on, which may be a boolean or an observable that waits for a
   * dialog. If there is no chooser, nothing can be lost and leaving is allowed.
   */
  canDeactivate() {
    return this.selectBenefits()?.canDeactivate() ?? true;
  }

  /**
   * A duration of 0 jumps without animation.
   */
  protected scrollToTop() {
    void this.content().scrollToTop(0);
  }
}
