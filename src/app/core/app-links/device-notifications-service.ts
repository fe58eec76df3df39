/*
 * Sends a device's messaging token to the user service as a GraphQL mutation and leaves the
 * subscription and the judgement of the answer to the caller.
 */
import { inject, Injectable } from '@angular/core';
import { ADD_FCM_TOKEN } from '../account/user-documents';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';

/**
 * `PushNotificationService` counts the token as registered only if `user` is present, so null at
 * any level means not registered.
 */
export interface AddFcmToken {
  addFcmToken?: { user?: { id: string } | null } | null;
}

/** Registers the signed-in traveller's device for notifications from the airline. */
@Injectable({ providedIn: 'root' })
export class DeviceNotificationsService {
  private readonly api = inject(VexaApiService);

  registerDeviceNotifications(fcmToken: string) {
    return this.api.graphMutation<AddFcmToken>({ ...ADD_FCM_TOKEN, variables: { input: { fcmToken } } }, VexaServiceName.UserService);
  }
}
