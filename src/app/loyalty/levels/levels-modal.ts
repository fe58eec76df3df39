import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BaseModal } from '../../ui/modal/base-modal';
import { CompareLevels } from './compare-levels';

/** Shows the benefits of all levels side by side. */
@Component({
  selector: 'shared-levels-modal',
  imports: [BaseModal, CompareLevels],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-base-modal mobile="full-medium" offSetButton [extraClasses]="['p-0!', 'md:w-[1200px]!']">
      <div class="px-4 pt-6 pb-4 text-start md:px-6">
        <h3 id="modal-title" class="pe-8 text-xl">Compare Tavry Rewards<sup>®</sup> Levels</h3>
        <p class="mt-1 text-sm text-muted sm:hidden">Scroll horizontally to view each level’s benefits.</p>
      </div>
      <shared-compare-levels />
    </shared-base-modal>
  `,
})
export class LevelsModal {}
