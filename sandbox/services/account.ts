import type { Call, Operation, Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { changeProfile } from '../world/member/profile';
import { unlinkableCards } from '../world/special-cases';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** The user service's account pages: profile, messages, companions and the card's loyalty account. */
const operations: Record<string, Operation> = {
  updateProfile: {
    updateProfile: ({ input }, call) => {
      const member = memberOf(call);
      const { id, travelDocumentsAttributes = [] } = input.profile;
      const profile = !id || id === member.id ? member.profile : member.companions.find(String(id));
      if (!profile) throw new Refusal('U8', 'Unknown profile.');
      if (travelDocumentsAttributes.some((document: { number?: string }) => isTaken(call, document.number)))
        throw new Refusal('U42', 'This Known Traveler Number is already associated with another account.');
      if (input.guardianConsent) member.guardianConsent = { consent: input.guardianConsent.consent, userId: member.id };
      return { ...done, profile: changeProfile(profile, input.profile) };
    },
  },
  verifyPersonalInfo: {
    verifyPersonalInfo: (_, call) => {
      memberOf(call).personalInfoVerified = true;
      return done;
    },
  },
  communicationPreferences: {
    communicationPreferences: (_, call) => ({ ...done, preferences: { ...memberOf(call).preferences } }),
  },
  updateCommunicationPreferences: {
    updateCommunicationPreferences: (args, call) => {
      const { preferences } = memberOf(call);
      // The document may give its only argument any name.
      const [wishes] = Object.values(args as Record<string, { preferences: object }>);
      preferences.change(wishes!.preferences);
      return { ...done, preferences: { ...preferences } };
    },
  },
  mergeLoyaltyAccount: {
    mergeLoyaltyAccount: ({ input }, call) => {
      const member = memberOf(call);
      const refusal = unlinkableCards[String(input.memberIdFrom)];
      if (refusal) throw new Refusal(refusal.code, refusal.what);
      member.isCardHolder = true;
      return done;
    },
  },
  getSavedContacts: { savedContacts: (_, call) => ({ ...done, companions: memberOf(call).companions.list }) },
  createProfileAndSavedContact: {
    createProfileAndSavedContact: ({ input }, call) => ({ ...done, profile: memberOf(call).companions.describe(input.profile) }),
  },
  createSavedContactByLoyalty: {
    createSavedContactByLoyalty: ({ input }, call) => {
      const { companions } = memberOf(call);
      const companion = call.world.members.byProgramNumber(input.loyaltySavedCompanion.customerProgramNumber);
      if (!companion) throw new Refusal('U4', 'No member has this number.');
      return { ...done, profile: companions.link(companion) };
    },
  },
  deleteSavedContact: {
    deleteSavedContact: ({ input }, call) => {
      const { companions } = memberOf(call);
      if (!companions.remove(String(input.profileId))) throw new Refusal('U6', 'Unknown companion.');
      return { ...done, profiles: companions.list };
    },
  },
};

/** Whether another member already has this Known Traveler Number. */
function isTaken(call: Call, number?: string) {
  const owner = call.world.members.list.find(({ profile }) => profile.travelDocuments.some((document) => document['number'] === number));
  return !!number && !!owner && owner !== memberOf(call);
}

export const account: Service = { path: 'gateway/user', operations };
