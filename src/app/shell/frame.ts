import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { ChildrenOutletContexts } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { SideMenu } from './menu/side-menu';
import { SideMenuOpening } from './menu/side-menu-opening';

/** The pages and the side menu. */
@Component({
  selector: 'app-frame',
  imports: [IonRouterOutlet, SideMenu],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents', '(ionDidOpen)': 'menuTop.set("1px")', '(ionDidClose)': 'menuTop.set("0px")' },
  template: `
    @defer (when menu.isWanted()) {
      <app-side-menu />
    }
    <!-- An iPhone only redraws a page below an open menu when the page moves. -->
    <ion-router-outlet id="main-content" [animated]="false" [style.top]="menuTop()" />
  `,
})
export class Frame {
  protected readonly menu = inject(SideMenuOpening);
  protected readonly menuTop = signal('0px');

  constructor() {
    const outlets = inject(ChildrenOutletContexts);
    // A full-page load removes the outlets and creates new ones. Navigations in the meantime must wait for the new ones.
    inject(DestroyRef).onDestroy(() => forgetOutlets(outlets));
  }
}

function forgetOutlets(outlets: ChildrenOutletContexts) {
  for (let context = outlets.getContext('primary'); context; context = context.children.getContext('primary')) context.outlet = null;
}
