import { CdkTrapFocus } from '@angular/cdk/a11y';
import { afterNextRender, booleanAttribute, ChangeDetectionStrategy, Component, DestroyRef, inject, input, output } from '@angular/core';
import { BottomSheet } from './bottom-sheet';

/** The duration of the panel's movement, as set in the CSS. */
const DRAWER_TRANSISTION = 400;

/** A drawer that reports when it has closed. After `openDrawer`, the page can't scroll until the drawer is closed. */
@Component({
  selector: 'shared-drawer',
  imports: [CdkTrapFocus],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './drawer.html',
  styleUrl: './drawer.css',
})
export class SharedDrawer extends BottomSheet {
  readonly showDragBar = input(true, { transform: booleanAttribute });

  readonly onDidClose = output();

  protected readonly hasHandle = this.showDragBar;
  private closing?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    afterNextRender(() => {
      if (this.startingPosition() === 'open') this.openDrawer();
    });
    this.openDrawerEvent.subscribe(() => clearTimeout(this.closing));
    this.closeDrawerEvent.subscribe(() => (this.closing = setTimeout(() => this.onDidClose.emit(), DRAWER_TRANSISTION)));
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.closing);
      this.holdPage(false);
    });
  }

  override openDrawer(index = -1) {
    this.holdPage(true);
    super.openDrawer(index);
  }

  override closeDrawer(index = -1) {
    if (index < 0) this.holdPage(false);
    super.closeDrawer(index);
  }

  protected followStops() {
    if (!this.closed()) this.openToNearest();
  }

  private holdPage(isHeld: boolean) {
    document.body.classList.toggle('overflow-hidden', isHeld);
  }
}
