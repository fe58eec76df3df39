import { Injectable } from '@angular/core';
import type { CanDeactivate } from '@angular/router';
import type { Observable } from 'rxjs';

/** A page that decides itself whether it may be left. */
export interface LeavablePage {
  canDeactivate(): boolean | Observable<boolean>;
}

/** Asks the page that is to be left. */
@Injectable({ providedIn: 'root' })
export class PageLeaveGuard implements CanDeactivate<LeavablePage | null> {
  canDeactivate(page: LeavablePage | null) {
    return page?.canDeactivate() ?? true;
  }
}
