import type { GraphqlRequest } from '../../api/vexa-api-service';

export const SPOILAGE_RATE: GraphqlRequest = {
  operationName: 'spoilageRate',
  query: `
    query SpoilageRateV2($recordLocator: String!) {
      spoilageRateV2(recordLocator: $recordLocator) { spoilageRates { journeyKey spoilageRate } errorCode errorMessage }
    }`,
};
