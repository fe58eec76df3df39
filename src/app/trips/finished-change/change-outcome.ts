import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { UnconfirmedChange } from '../../booking/free-commit/unconfirmed-change';
import { commitFailureOf, isOutdated } from '../../core/booking/commit-failure';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import type { ChangeEnding, ChangeMemo } from '../../core/booking/pending-commit';
import { PendingCommit } from '../../core/booking/pending-commit';
import { openOutcome } from '../../core/navigation/open-outcome';
import type { OpenTrip } from '../../core/navigation/open-trip';
import { ErrorService } from '../../platform/errors/error-service';

const tripOf = ({ recordLocator, lastName }: ChangeMemo) => ({ recordLocator, lastName });

/** Opens the page that follows the commit of a free change: the one that confirms it, or the trip. */
@Injectable({ providedIn: 'root' })
export class ChangeOutcome {
  private readonly pending = inject(PendingCommit);
  private readonly outdated = inject(OutdatedTrip);
  private readonly unconfirmed = inject(UnconfirmedChange);
  private readonly errors = inject(ErrorService);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);

  /** Opens the page that confirms the change. If it can't be opened, the trip shows the change instead. */
  async confirm(path: string | string[], change: ChangeMemo, openTrip: OpenTrip): Promise<boolean> {
    const open = () => this.navigation.navigateRoot(path, { replaceUrl: true });
    const hasLeft = await openOutcome(this.router, open).catch((error: unknown) => {
      this.errors.processError(error);
      return false;
    });
    this.pending.forget();
    return hasLeft || this.outdated.openAnew(change, openTrip);
  }

  /**
   * Opens the trip if the outcome is unknown. If the airline has refused the change, the traveller is told and the page stays open, unless
   * somebody else has changed the trip: then every other try would be refused, too.
   */
  async fail(failure: unknown, change: ChangeMemo, ending: ChangeEnding, openTrip: OpenTrip): Promise<boolean> {
    if (commitFailureOf(failure) === 'unknown') {
      this.unconfirmed.leaveOpen();
      return openOutcome(this.router, () => openTrip(tripOf(change)));
    }
    this.pending.forget();
    ending.tellOfRefusal(failure, change);
    return isOutdated(failure) && this.outdated.openAnew(change, openTrip);
  }
}
