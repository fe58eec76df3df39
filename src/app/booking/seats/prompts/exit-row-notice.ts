import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import { Router } from '@angular/router';
import type { Booking } from '../../../core/model/booking/booking';
import { findMisplacedGuest } from '../../../core/seats/exit-rows';
import { CORRECTION } from '../../../ui/header/page-history';
import type { AlertModalData } from '../../../ui/modal/alert-modal';
import { lateDialogs } from '../../../ui/modal/late-dialogs';

/** Tells travellers that a guest can't keep a seat in an exit row, and leads to the seats. */
@Injectable({ providedIn: 'root' })
export class ExitRowNotice {
  private readonly router = inject(Router);
  private readonly open = lateDialogs({ alert: () => import('../../../ui/modal/alert-modal').then((file) => file.AlertModal) });

  /** `saved` is the session's booking with the guests' latest details. `route` is the current flow's page for seats. */
  async showFor(saved: Booking, route: string, queryParams: Params) {
    const guest = findMisplacedGuest(saved);
    if (!guest) return;
    const { reason, ...place } = guest;
    const changeSeat = () => {
      dialog?.close();
      void this.router.navigate([route], { queryParams: { ...queryParams, ...place }, state: CORRECTION });
    };
    const data: AlertModalData = {
      title: 'Exit Row Requirement',
      text: reason,
      buttons: [{ text: 'Change Seat', primary: true, callback: changeSeat }],
    };
    const dialog = await this.open('alert', { title: 'exitRowNoticeModal', data });
  }
}
