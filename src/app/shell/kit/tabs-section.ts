/*
 * Shows the tab group in six set-ups, from a plain row to the loading state. The template does
 * nearly all the work: a group takes its variant from attributes and its tabs from the
 * `shared-tab` children. Tabs in the first two groups have content, those in the next three only
 * labels, and the last group has no tabs. Which tab is open is left to the groups, as the class
 * keeps no state of its own beyond two colour objects.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Tab } from '../../ui/tab-group/tab';
import type { SimpleTabStyle } from '../../ui/tab-group/tab-group';
import { TabGroup } from '../../ui/tab-group/tab-group';
import { TabLabel } from '../../ui/tab-group/tab-label';
import { Sample } from './sample';

/** Tab groups in all their variants. */
@Component({
  selector: 'app-tabs-section',
  imports: [Sample, Tab, TabGroup, TabLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="A row; on a phone the system's select">
      <shared-tab-group>
        <shared-tab label="Flights"><p class="py-4">Boston to San Diego</p></shared-tab>
        <shared-tab label="Hotel"><p class="py-4">A room by the sea</p></shared-tab>
        <shared-tab label="Car Rental"><p class="py-4">No car yet</p></shared-tab>
      </shared-tab-group>
    </app-sample>
    <app-sample name="Bordered, with a label that holds more than text">
      <shared-tab-group breakpoint="none" bordered [simpleStyleDetails]="primary">
        <shared-tab value="now" label="Pay Now"><p class="py-4">Card or wallet</p></shared-tab>
        <shared-tab value="monthly">
          <span *sharedTabLabel>Pay Monthly <small class="font-normal">from $18</small></span>
          <p class="py-4">Over six months</p>
        </shared-tab>
      </shared-tab-group>
    </app-sample>
    <app-sample name="With a menu of its own, at every width">
      <shared-tab-group collapse customDropdown>
        <shared-tab label="Personal Details" />
        <shared-tab label="Wallet" />
        <shared-tab label="Travel Companions and Emergency Contacts" />
      </shared-tab-group>
    </app-sample>
    <app-sample name="Simple, and as long as it fits the full row">
      <shared-tab-group breakpoint="auto" responsiveStyle="simple">
        <shared-tab label="By Route" />
        <shared-tab label="By Flight Number" />
        <shared-tab label="By Airport" />
        <shared-tab label="Saved" />
      </shared-tab-group>
    </app-sample>
    <app-sample name="Simple, on dark ground, centred">
      <shared-tab-group breakpoint="none" responsiveStyle="simple" center [simpleStyleDetails]="onDark">
        <shared-tab label="By Route" />
        <shared-tab label="By Flight" />
      </shared-tab-group>
    </app-sample>
    <app-sample name="Loading">
      <shared-tab-group loading />
    </app-sample>
  `,
})
export class TabsSection {
  /**
   * As a field, the binding gets the same object at each check and not a new one. The annotation
   * limits both colours to the names that `SimpleTabStyle` allows.
   */
  protected readonly primary: SimpleTabStyle = { textColor: 'primary', backgroundColor: 'transparent' };
  /**
   * Light text belongs with the dark background; change one of the two alone and the labels may
   * become hard to read.
   */
  protected readonly onDark: SimpleTabStyle = { textColor: 'light', backgroundColor: 'dark' };
}
