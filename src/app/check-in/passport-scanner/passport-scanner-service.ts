/*
 * Opens the scanner component as a dialog and turns whatever it closes with into a complete
 * result. A dialog that closes without a result counts as no passport and no wish to type, so
 * subscribers needn't handle undefined.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { DialogService } from '../../ui/modal/dialog-service';
import type { PassportScannerResult } from './passport-scanner';
import { PassportScanner } from './passport-scanner';

/** Opens the scanner and emits its result. */
@Injectable({ providedIn: 'root' })
export class PassportScannerService {
  private readonly dialogs = inject(DialogService);

  openPassportScanner(): Observable<PassportScannerResult> {
    return this.dialogs
      .open<PassportScannerResult>(PassportScanner)
      .closed.pipe(map((result) => ({ data: result?.data ?? null, manualEntry: result?.manualEntry ?? false })));
  }
}
