import type { Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Member } from '../world/members';
import { Sessions } from '../world/sessions';
import { memberOf } from './member-of';
import { sessionOf } from './session-of';

const noError = { errorCode: null, errorMessage: null };

/** The user service's door: who has signed in, and with which session. */
export const user: Service = {
  path: 'gateway/user',
  operations: {
    loginV2: {
      loginV2: (_, call) => {
        const session = sessionOf(call);
        session.member = memberOf(call);
        session.expires = Sessions.nextExpiry();
        return { ...noError, user: wireUser(session.member), token: session.token, expiresAt: session.expires };
      },
    },
    refreshSessionV2: {
      refreshSessionV2: (_, call) => {
        const session = sessionOf(call);
        session.expires = Sessions.nextExpiry();
        return { ...noError, token: session.token, expiresAt: session.expires };
      },
    },
    logout: {
      logout: ({ input }, call) => {
        const { logoutCode } = memberOf(call).habits;
        if (logoutCode) throw new Refusal(logoutCode, 'Invalid token.');
        call.world.identity.revoke(input.refreshToken);
        return noError;
      },
    },
    addFcmToken: { addFcmToken: (_, call) => ({ ...noError, user: wireUser(memberOf(call)) }) },
  },
};

const wireUser = (member: Member) => ({
  id: member.id,
  customerNumber: member.customerNumber,
  customerProgramNumber: member.programNumber,
  createdAt: member.createdAt,
  employeeId: null,
  profile: member.profile,
  navUsername: member.email,
  pssId: member.userKey,
  personalInfoVerified: member.personalInfoVerified,
  guardianConsent: member.guardianConsent,
});
