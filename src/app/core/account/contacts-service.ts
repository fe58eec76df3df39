/*
 * Sends the four requests for a member's saved companions to the user service and hands each reply
 * on as it comes. The methods keep no list, so a caller has to call getAllSavedContacts() again to
 * see a change. Whether a change was refused is likewise for the caller to find out from the
 * reply.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import type { Profile } from '../model/account';
import { profileToProfileAttributes } from './profile-attributes';
import type { UserServiceReply } from './user-documents';
import {
  CREATE_PROFILE_AND_SAVED_CONTACT,
  CREATE_SAVED_CONTACT_BY_LOYALTY,
  DELETE_SAVED_CONTACT,
  GET_SAVED_CONTACTS,
} from './user-documents';

/** A companion found by Tavry Rewards number must also match the name and birthday. */
export type MemberContact = Pick<Profile, 'loyaltyNumber' | 'firstName' | 'lastName' | 'gender' | 'birthdate'>;

/** Reads, adds and removes the companions that a member has saved. Their profiles are changed by `UserService`. */
@Injectable({ providedIn: 'root' })
export class ContactsService {
  private readonly api = inject(VexaApiService);

  getAllSavedContacts(): Observable<UserServiceReply<'savedContacts', { companions?: Profile[] | null }>> {
    return this.api.graphQuery(GET_SAVED_CONTACTS, VexaServiceName.UserService);
  }

  createSavedContact(
    contact: Partial<Profile>,
  ): Observable<UserServiceReply<'createProfileAndSavedContact', { profile?: Profile | null }>> {
    const input = { profile: profileToProfileAttributes(contact) };
    // The document is copied before the variables are added, so the shared constant stays as it is
    // for the next call.
    return this.api.graphMutation({ ...CREATE_PROFILE_AND_SAVED_CONTACT, variables: { input } }, VexaServiceName.UserService);
  }

  deleteSavedContact(id: string): Observable<UserServiceReply<'deleteSavedContact', { profiles?: Profile[] | null }>> {
    // Ids are text in the app but a number in this request: "0042" is sent as 42. The text has to
    // begin with digits, since anything else gives NaN.
    const input = { profileId: parseInt(id, 10) };
    return this.api.graphMutation({ ...DELETE_SAVED_CONTACT, variables: { input } }, VexaServiceName.UserService);
  }

  createSavedContactByLoyaltyNumber(
    contact: MemberContact,
  ): Observable<UserServiceReply<'createSavedContactByLoyalty', { profile?: Profile | null }>> {
    // The service has another name for the loyalty number. The five fields are picked one by one,
    // so that further properties of the object passed in aren't sent along.
    const { loyaltyNumber: customerProgramNumber, firstName, lastName, gender, birthdate } = contact;
    const input = { loyaltySavedCompanion: { customerProgramNumber, firstName, lastName, gender, birthdate } };
    return this.api.graphMutation({ ...CREATE_SAVED_CONTACT_BY_LOYALTY, variables: { input } }, VexaServiceName.UserService);
  }
}
