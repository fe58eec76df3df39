import { inject } from '@angular/core';
import { AuthService } from '../../core/identity/auth-service';
import { DialogService } from '../../ui/modal/dialog-service';

/** Signs out a traveller who doesn't want to continue, and closes all dialogs without waiting for the sign-out. */
export function leaveAccount() {
  const [auth, dialogs] = [inject(AuthService), inject(DialogService)];
  return () => {
    auth.logoutUser().subscribe();
    dialogs.closeAll();
  };
}
