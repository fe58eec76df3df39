import { inject } from '@angular/core';
import { AuthService } from '../../core/identity/auth-service';
import { DialogService } from '../../ui/modal/dialog-service';

/** Signs out whoever doesn't want to go on. Nobody waits for it, and no dialog of theirs stays. */
export function leaveAccount() {
  const [auth, dialogs] = [inject(AuthService), inject(DialogService)];
  return () => {
    auth.logoutUser().subscribe();
    dialogs.closeAll();
  };
}
