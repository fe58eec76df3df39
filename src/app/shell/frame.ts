import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { ChildrenOutletContexts } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { firstUse } from '../platform/loading/first-use';
import { SideMenu } from './menu/side-menu';

/** The pages, and the menu beside them. */
@Component({
  selector: 'app-frame',
  imports: [IonRouterOutlet, SideMenu],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents', '(ionDidOpen)': 'menuTop.set("1px")', '(ionDidClose)': 'menuTop.set("0px")' },
  template: `
    @defer (when isShown()) {
      <app-side-menu />
    }
    <!-- An iPhone draws a page below an open menu anew only when it moves. -->
    <ion-router-outlet id="main-content" [animated]="false" [style.top]="menuTop()" />
  `,
})
export class Frame {
  protected readonly isShown = signal(false);
  protected readonly menuTop = signal('0px');

  constructor() {
    void firstUse.then(() => this.isShown.set(true));
    const outlets = inject(ChildrenOutletContexts);
    // A full-page load takes the outlets away and brings new ones. Where a navigation leads meanwhile must wait for those.
    inject(DestroyRef).onDestroy(() => forgetOutlets(outlets));
  }
}

function forgetOutlets(outlets: ChildrenOutletContexts) {
  for (let context = outlets.getContext('primary'); context; context = context.children.getContext('primary')) context.outlet = null;
}
