import { Injectable } from '@angular/core';
import type { CanDeactivate } from '@angular/router';
import type { Observable } from 'rxjs';

/** A page that decides for itself whether the traveller may leave it. */
export interface LeavablePage {
  canDeactivate(): boolean | Observable<boolean>;
}

/** Asks the current page whether the traveller may leave it. */
@Injectable({ providedIn: 'root' })
export class PageLeaveGuard implements CanDeactivate<LeavablePage | null> {
  canDeactivate(page: LeavablePage | null) {
    return page?.canDeactivate() ?? true;
  }
}
