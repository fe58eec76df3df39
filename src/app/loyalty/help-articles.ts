import { SharedLinks } from '../core/config/shared-links';

const article = (name: string) => `${SharedLinks.BaseFlytavroLink}${SharedLinks.SupportLink}?a=${name}`;

/** The help centre's article about each benefit. */
export const helpArticles = {
  noFees: article('Change-or-Cancel-a-Reservation---id--CEgnl60JTE2fW69hCE-2sQ'),
  familySeating: article('Family-Seating---id--cy3-QaO4RYacg55KUFcNWg'),
  earnPoints: article('Ways-to-Earn-TavroPoints---id--3dVzrg1TTNy1WhLM3yqsxA'),
  pointsBoost: article('Tavry-Rewards(r)-TavroPoints-Boost---id--rjKscmlxTdO3gYugPIsgyQ'),
  wifi: article('Tavry-Rewards(r)-Complimentary-Inflight-WiFi---id--teX9eh7URyqQ6QH9TBTPdQ'),
  priorityBoarding: article('Tavry-Rewards(r)-Priority-Boarding---id--jTSKhp60RZuq82tYLAcxqA'),
  bundleUpgrades: article('Tavry-Rewards(r)-Bundle-Upgrades---id--Tl1PawWGQBeCamhvruhuOg'),
  guestSupport: article('Tavry-Rewards-(r)-Priority-Guest-Support---id--pZai3WO8RjC7RS3LYVMUUA'),
  selectBenefits: article('Tavry-Select-Benefits---id--rKEdup7oSoyJTFtlOW9Eag'),
};
