import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Member } from '../world/members';
import { Sessions } from '../world/sessions';
import { memberOf } from './member-of';
import { done } from './session-booking';
import { sessionOf } from './session-of';

/** The user service's sessions: who has signed in, and with which session. */
export const user: Service = {
  path: 'gateway/user',
  operations: {
    loginV2: {
      loginV2: (_, call) => {
        const session = sessionOf(call);
        session.member = memberOf(call);
        session.expires = Sessions.nextExpiry();
        return { ...done, user: wireUser(session.member), token: session.token, expiresAt: session.expires };
      },
    },
    refreshSessionV2: {
      refreshSessionV2: (_, call) => {
        const session = sessionOf(call);
        session.expires = Sessions.nextExpiry();
        return { ...done, token: session.token, expiresAt: session.expires };
      },
    },
    logout: {
      logout: ({ input }, call) => {
        const { logoutCode } = memberOf(call).habits;
        if (logoutCode) throw new Refusal(logoutCode, 'Invalid token.');
        call.world.identity.revoke(input.refreshToken);
        return done;
      },
    },
    GuestConsent: {
      guestConsent: ({ customerNumber }, call) => {
        const member = memberOf(call);
        return { consentGiven: member.customerNumber === customerNumber && !!member.consent };
      },
    },
    DocumentGuestConsent: {
      documentGuestConsent: ({ input }, call) => {
        const member = memberOf(call);
        const { consentCode } = member.habits;
        if (consentCode || !input.consent.consentGiven) throw new Refusal(consentCode ?? 'U0', 'The consent was not recorded.');
        member.consent = input.consent;
        return { consent: member.consent, ...done };
      },
    },
    addFcmToken: { addFcmToken: (_, call) => ({ ...done, user: wireUser(memberOf(call)) }) },
  },
};

const wireUser = (member: Member) => ({
  id: member.id,
  customerNumber: member.customerNumber,
  customerProgramNumber: member.programNumber,
  createdAt: member.createdAt,
  employeeId: member.employeeId,
  profile: member.profile,
  navUsername: member.email,
  pssId: member.userKey,
  personalInfoVerified: member.personalInfoVerified,
  guardianConsent: member.guardianConsent,
});
