import { CdkTrapFocus } from '@angular/cdk/a11y';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { BottomSheet } from './bottom-sheet';

/** A drawer that a page pulls up over itself. New stops open it, so a page gives it its final ones from the start. */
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

  /** Stands open at the stop, as after any other move. */
  protected override openToSpecific(index: number) {
    const stop = this.stops()[index];
    if (stop) this.open(stop);
  }
}
