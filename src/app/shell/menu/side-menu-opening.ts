import { Injectable, signal } from '@angular/core';

/** Opens the side menu, whose code is loaded only then. No page has a button for it yet. */
@Injectable({ providedIn: 'root' })
export class SideMenuOpening {
  readonly isWanted = signal(false);
}
