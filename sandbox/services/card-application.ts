/*
 * Plays the bank's side of a card application, from the offer to the decision. The gateway
 * operations answer from the signed-in member, while the redirect page finds its member in the
 * encoded query. Opening that page begins the application, and the tester's button records a
 * decision on the member. postbackStatus reads the application's state from the member, so the two
 * sides meet there and nowhere else in this code.
 */
import type { Call, Service } from '../kernel/call';
import { Page, Refusal, Status } from '../kernel/call';
import { decisions } from '../world/member/card-application';
import { memberOf } from './member-of';
import { escape, notePage, page } from './page-frame';
import { done } from './session-booking';

const dates = { pvtDate: null, availableDate: null, expiryDate: null };
const prescreened = {
  approvedDecisionExpiryDate: null,
  tncUrl: null,
  optOutUrl: null,
  decisionMessage: null,
  approvedProductType: 'CBCC',
  approvedProductLevel: null,
};

/** The gateway's connection to the bank that issues the Tavro Easy card. */
export const cardApplications: Service = {
  path: 'gateway/barclays-apply',
  operations: {
    offer: { offer: ({ offer }) => ({ offerId: offer.offerStrategy === 'IPS' ? 'IPS-50K' : 'FULL-50K', ...dates, ...done }) },
    ApplyPreScreen: {
      // A preapproved member gets APPROVED and an id made from the program number, so 123 becomes
      // PRE123. Others get COMPLETED and no id.
      applyPreScreen: ({ input }, call) => {
        const { isPreapproved, programNumber } = memberOf(call);
        const decisionStatus = isPreapproved ? 'APPROVED' : 'COMPLETED';
        const prescreenId = isPreapproved ? `PRE${programNumber}` : null;
        return { offer: { ...prescreened, offerId: input.offerId, prescreenId, decisionStatus }, ...done };
      },
    },
    PreScreenCapture: { prescreenOfferCapture: () => ({ clientMutationId: null, status: 'SUCCESS', ...done }) },
    PostIn: {
      postIn: ({ postIn }, call) => {
        // The number in the form must be that of the signed-in member, so nobody applies in
        // another's name.
        if (postIn.memberNumber !== memberOf(call).programNumber) throw new Refusal('BA13', 'The application is somebody else’s.');
        const securedDetails = Buffer.from(JSON.stringify(postIn.securedDetails)).toString('base64');
        const keys = { keyId: 'sandbox-key', signKeyId: 'sandbox-sign-key', signature: 'c2FuZGJveA==' };
        return { postInResult: { session: crypto.randomUUID(), securedDetails, sessionDetails: 'e30=', ...keys }, ...done };
      },
    },
    OnboardApplication: {
      // The grant goes to the world's onBoard, and no member is looked up for it.
      onboardApplication: (_, { world }) => {
        // Travellers who apply on board get free internet access.
        world.onBoard.grant('QzvPedPremium');
        return { commissionNumber: 'TQ0017', ...done };
      },
    },
  },
};

export const cardDecisions: Service = {
  path: 'pci/barclays-card',
  operations: {
    postbackStatus: {
      // The order of the checks matters: no state at all, then open, then a refusal, and whatever
      // remains is a success with the state as its decision.
      postbackStatus: (_, call) => {
        const { state } = memberOf(call).cardApplication;
        // Without an application the answer has the status error, but it is returned and not
        // thrown.
        if (!state)
          return {
            status: 'error',
            details: { decision: null, message: 'Postback Status not found for given redis key', ...done },
            ...done,
          };
        if (state === 'open') return { status: 'processing', details: null, ...done };
        // States that start with BA are refusals. They double as the error code, and decisions
        // holds the text for them.
        if (state.startsWith('BA')) throw new Refusal(state, decisions[state]);
        return { status: 'success', details: { decision: state, message: null, ...done }, ...done };
      },
    },
  },
};

/** The airline's page that leads an applicant to the bank. In the sandbox, the tester chooses the bank's decision there. */
export const cardRedirect: Service = {
  path: 'card',
  rest: {
    'GET barclays-redirect': (call) => {
      const { member, details } = applicantOf(call);
      // Each load of the page calls this, a reload too.
      member.cardApplication.begin();
      // Each button sends its code as the decision, which the POST below looks up in the same
      // table.
      const buttons = Object.entries(decisions).map(
        ([code, what]) => `<button class="person" name="decision" value="${code}">${escape(what)}</button>`,
      );
      const line = `${details.prescreenId ? 'Preapproved. ' : ''}The trip costs $${escape(details.reqAmt ?? '')}.`;
      // The form names no action, so the browser posts to the page's own address with its query.
      // The POST needs that query to find the applicant again.
      return new Page(
        page(
          'Tavro Easy card',
          'The bank’s own page',
          `<form class="card" method="post"><h2>How does the bank decide for ${escape(member.firstName)}?</h2><p class="hint">${line}</p>${buttons.join('\n')}</form>`,
        ),
      );
    },
    'POST barclays-redirect': (call) => {
      const decision = String(call.body['decision']);
      // Stops an unknown code with status 400 before the member is changed.
      if (!(decision in decisions)) throw new Status(400);
      applicantOf(call).member.decideOnCard(decision);
      return new Page(notePage('Thank you', 'The bank’s own page', 'The bank has decided. You can go back to your trip.'));
    },
  },
};

/** The member whose application the gateway has signed. */
function applicantOf({ query, world }: Call) {
  const details = readDetails(query['encoded']);
  const member = world.members.byProgramNumber(details.memberNumber ?? '');
  if (!member || !details.signature) throw new Status(400, { error: 'The application doesn’t say whose it is.' });
  return { member, details };
}

function readDetails(encoded = ''): Partial<Record<'memberNumber' | 'signature' | 'prescreenId' | 'reqAmt', string>> {
  try {
    // A missing or unreadable parameter ends as an empty object. It has no signature, so
    // applicantOf answers with status 400 and the parser's error goes no further.
    return JSON.parse(Buffer.from(encoded, 'base64').toString());
  } catch {
    return {};
  }
}
