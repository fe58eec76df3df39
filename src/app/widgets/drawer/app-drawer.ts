import { CdkTrapFocus } from '@angular/cdk/a11y';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BottomSheet } from './bottom-sheet';

/**
 * A drawer that a page pulls up over itself. It opens whenever its list of stops changes, so the page should pass the final list from the
 * start.
 */
@Component({
  selector: 'app-drawer',
  imports: [CdkTrapFocus],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './drawer.html',
  styleUrl: './drawer.css',
})
export class AppDrawer extends BottomSheet {
  readonly disableDrawerHandle = input(false, { transform: booleanAttribute });

  protected readonly hasHandle = computed(() => !this.disableDrawerHandle());

  protected override firstHeight() {
    return this.startingPosition() === 'closed' ? 0 : undefined;
  }

  protected followStops() {
    this.openToNearest();
  }

  /** Also marks the drawer as open, as every other move to a stop does. */
  protected override openToSpecific(index: number) {
    const stop = this.stops()[index];
    if (stop) this.open(stop);
  }
}
