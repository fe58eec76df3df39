/*
 * Shows a page titled "More" with a single button, which asks Ionic's menu controller to open the
 * side menu. It keeps no state of its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { MenuController } from '@ionic/angular/menu-controller';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';

/** The root of the More tab until its own page is there: the way to the side menu. */
@Component({
  selector: 'app-menu-page',
  imports: [ButtonsPrimary, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-sky><booking-mobile-top-navbar headerTitle="More" /></app-sky>
      <div class="page-column">
        <section class="card"><button type="button" sharedButtonsPrimary class="w-full" (click)="open()">Open Menu</button></section>
      </div>
    </ion-content>
  `,
})
export class MenuPage {
  private readonly menus = inject(MenuController);

  /**
   * The name "first" is the one that SideMenu opens itself by, so the two must change together.
   * Nothing waits for the menu to finish opening.
   */
  protected open() {
    void this.menus.open('first');
  }
}
