import type { Service } from '../kernel/call';
import { Status } from '../kernel/call';
import { clock } from '../world/clock';
import { levels } from '../world/levels';
import { memberOf } from './member-of';

/** The levels of Tavry Rewards, a member's own, and the benefits to choose from. */
export const loyaltyTier: Service = {
  path: 'gateway/loyalty-tier',
  rest: {
    'GET loyalty-tier': (call) => {
      const { level, levelEnds } = memberOf(call).standing;
      return { loyaltyTier: { level, levelEndDate: levelEnds } };
    },
    'GET loyalty-earn': (call) => {
      const { level, qualifyingPoints } = memberOf(call).standing;
      const nextLevelThreshold = (levels[level + 1] ?? levels[level]!).threshold;
      return { loyaltyEarn: { qualifyingPoints, year: clock.date().getUTCFullYear(), nextLevelThreshold } };
    },
    'GET levels': () => ({ levels: levels.map(({ levelId, threshold }) => ({ levelId, threshold })) }),
    'GET levels/:levelId/benefits': ({ params }) => {
      const level = levels.find(({ levelId }) => levelId === Number(params['levelId']));
      if (!level) throw new Status(404, { errorCode: 'LT4', errorMessage: 'Unknown level.' });
      const { levelId, upgrades, offers } = level;
      return { levelBenefits: { levelId, benefits: [{ code: 'BNDL', quantity: upgrades }], choiceBenefits: offers } };
    },
    'GET choice-benefits': (call) => {
      const member = memberOf(call);
      const { choices } = member.standing;
      const choiceBenefits = choices.map(({ id, level, year, benefit }) => ({
        id,
        accountId: Number(member.id),
        level,
        levelName: levels[level]!.name,
        levelYear: year,
        guestBenefitIds: benefit ? [benefit.id] : null,
      }));
      return { selectionsAvailable: choices.filter(({ benefit }) => !benefit).length, choiceBenefits };
    },
    'POST choice-benefits/selected': (call) => {
      const { selected_choice_benefit_id: id, benefit_uuid: uuid } = call.body;
      const chosen = memberOf(call).standing.choose(Number(id), String(uuid));
      if (!chosen) throw new Status(409, { errorCode: 'LT2', errorMessage: 'This benefit can no longer be chosen.' });
      return { message: 'Selected' };
    },
  },
};
