import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Spinner } from '../../ui/buttons/spinner';
import { Modal } from '../../ui/modal/modal';

/** Shown while the airline prepares passes for the phone's wallet. */
@Component({
  selector: 'shared-loading-boarding-pass-modal',
  imports: [Modal, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Loading Boarding Pass">
      <div class="grid justify-items-center gap-4 text-center">
        <shared-spinner size="70" color="medium" role="progressbar" aria-label="Loading" />
        <p>Once loaded, a new page to your wallet will open.</p>
        <p class="text-sm text-muted">If you have multiple passes, this could take longer than expected.</p>
      </div>
    </shared-modal>
  `,
})
export class LoadingBoardingPassModal {}
