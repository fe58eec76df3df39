import { inject, Injectable } from '@angular/core';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';

export interface AddFcmToken {
  addFcmToken?: { user?: { id: string } | null } | null;
}

const ADD_FCM_TOKEN = `
  mutation addFcmToken($input: AddFcmTokenInput!) {
    addFcmToken(input: $input) {
      user { id profile { emails { address } } }
      errorCode errorMessage
    }
  }`;

/** Tells the airline on which device the signed-in traveller takes notifications. */
@Injectable({ providedIn: 'root' })
export class DeviceNotificationsService {
  private readonly api = inject(VexaApiService);

  registerDeviceNotifications(fcmToken: string) {
    const request = { operationName: 'addFcmToken', query: ADD_FCM_TOKEN, variables: { input: { fcmToken } } };
    return this.api.graphMutation<AddFcmToken>(request, VexaServiceName.UserService);
  }
}
