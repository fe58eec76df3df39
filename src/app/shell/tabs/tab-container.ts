import { ChangeDetectionStrategy, Component, contentChild, ElementRef, inject, QueryList, viewChild } from '@angular/core';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';

/** The phone kit's tabs, each with its own pages. The kit's own class would load every part of the kit that any page uses. */
@Component({
  selector: 'ion-tabs',
  imports: [IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-content />
    <div #tabsInner class="pages">
      <ion-router-outlet
        tabs="true"
        (stackWillChange)="onStackWillChange($event); scrollBack()"
        (stackDidChange)="onStackDidChange($event)"
      />
    </div>
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      /* The keyboard reaches the tabs in the order in which they appear. */
      reading-flow: flex-visual;
      contain: layout size style;
    }

    .pages {
      position: relative;
      flex: 1;
      contain: layout size style;
    }

    /* In a low window, the tabs follow below the page and can be scrolled to. */
    @media (height < 31.25rem) {
      :host {
        overflow-y: auto;
        scroll-padding-top: env(safe-area-inset-top);
        overscroll-behavior-y: contain;
      }

      .pages {
        flex: 0 0 100%;
      }
    }
  `,
})
export class TabContainer extends IonTabs {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly pages = viewChild(IonRouterOutlet);
  private readonly bar = contentChild(IonTabBar);

  /** Required by the kit, for tabs without addresses and bars that change their position. */
  override readonly tabs = new QueryList<never>();
  override readonly tabBars = new QueryList<never>();

  override get outlet() {
    return this.pages();
  }

  override get tabBar() {
    return this.bar();
  }

  /** In a low window, the last page may have been scrolled as far as the tabs. */
  protected scrollBack() {
    this.host.scrollTop = 0;
  }
}
