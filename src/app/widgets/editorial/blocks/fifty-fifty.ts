import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { FiftyFiftyEntry } from '../../../core/cms/cms-content';
import { bandColor } from './band-color';
import { SplitView } from './split-view';
import { initSplitViewConfiguration } from './split-view-configuration';

/** A section with a picture on one side and text on the other. When its button is pressed, the page opens the link. */
@Component({
  selector: 'shared-fifty-fifty',
  imports: [SplitView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block px-4 py-10 md:px-6', '[class]': 'color()', '[class.md:pt-0]': 'matchesPreviousColor()' },
  template: `
    @if (configuration(); as shown) {
      <shared-split-view class="mx-auto max-w-[1280px]" fromCMS maxWidth="max-w-[560px]" [viewConfiguration]="shown" />
    }
  `,
})
export class FiftyFifty {
  readonly data = input<FiftyFiftyEntry | null>();
  /** Whether the section above has the same colour, so that less space is needed between the two. */
  readonly matchesPreviousColor = input(false, { transform: booleanAttribute });

  readonly linkClicked = output<string>();

  protected readonly color = computed(() => bandColor(this.data()?.backgroundColor));
  protected readonly configuration = computed(() => {
    const entry = this.data();
    return entry && initSplitViewConfiguration(entry, (link) => this.linkClicked.emit(link));
  });
}
