/*
 * Chooses between two generations of boarding passes by the station of departure, sends the
 * requests and gives the newer answers the older shape. A caller asks `shouldUseBoardingPassV2`
 * first and passes its result as `useV2` to the requests for passes and wallet links. Each of
 * these goes to a V1 or V2 method, and V2 answers have their root field renamed on the way back.
 * The service stores neither the choice nor the answers, so the caller has to keep the choice for
 * later wallet requests.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import type { GraphqlResult } from '../../core/api/graphql-client';
import type { GraphqlOptions } from '../../core/api/vexa-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import type { Journey } from '../../core/model/booking/booking';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import type { BoardingPassesResult } from './boarding-pass';
import {
  APPLE_WALLET_PASSES,
  APPLE_WALLET_PASSES_KMS,
  BOARDING_PASSES,
  BOARDING_PASSES_KMS,
  GOOGLE_WALLET_PASSES,
  GOOGLE_WALLET_PASSES_KMS,
} from './boarding-pass-documents';

/**
 * Sent whole as the mutation's `input` variable, so a property added here is sent too.
 */
export interface WalletPassesInput {
  dotrezToken: string;
  journeyKey: string;
}

export interface AppleWalletPassesPayload {
  __typename?: string;
  /** Each link downloads a zip of pass files. */
  addToWalletLinks?: string[] | null;
}

export interface GoogleWalletPassesPayload {
  __typename?: string;
  /** A page that adds all passes. */
  addToWalletLink?: string | null;
}

/**
 * An answer with one named root field, which may be absent or null even when `data` is there.
 */
type Answer<Field extends string, Payload> = Observable<GraphqlResult<Partial<Record<Field, Payload | null>>>>;

/** The session's token alone identifies whose passes are requested. */
const FOR_EVERYBODY: GraphqlOptions = { withAuth: false, isPublic: true, graphPath: true };

/**
 * Requests the passes of a journey in the session's booking, and their versions for a phone's wallet. The airline signs them in two
 * generations; both are returned in the older format, so that callers needn't know which it was.
 */
@Injectable({ providedIn: 'root' })
export class BoardingPassService {
  private readonly api = inject(VexaApiService);
  private readonly flags = inject(FeatureFlagService);

  /** Stations switch to the newer generation one by one. Call this once per load, so that a journey never mixes generations. */
  shouldUseBoardingPassV2({ designator }: Journey): boolean {
    // The origin has to be set before the flag is read, since the answer depends on it. Both
    // happen in one synchronous step, so no other journey's origin can come between.
    this.flags.addAttributes({ boardingPassOrigin: designator.origin });
    return this.flags.isEnabledSync(FeatureFlag.BoardingPassSigning);
  }

  /**
   * Without `useV2` the older generation is requested. For the newer one, `boardingPassesKms`
   * becomes `boardingPasses`; everything beside `data` is copied unchanged, and missing data stays
   * missing instead of becoming an object.
   */
  getBoardingPasses(dotrezToken: string, journeyKey: string, useV2 = false): Answer<'boardingPasses', BoardingPassesResult> {
    if (!useV2) return this.getBoardingPassesV1(dotrezToken, journeyKey);
    return this.getBoardingPassesV2(dotrezToken, journeyKey).pipe(
      map((answer) => ({ ...answer, data: answer.data && { boardingPasses: answer.data.boardingPassesKms } })),
    );
  }

  getBoardingPassesV1(dotrezToken: string, journeyKey: string): Answer<'boardingPasses', BoardingPassesResult> {
    return this.api.graphQuery(
      { ...BOARDING_PASSES, variables: { dotrezToken, journeyKey } },
      VexaServiceName.BoardingPassService,
      FOR_EVERYBODY,
    );
  }

  /**
   * Leaves the answer under `boardingPassesKms`, so a caller that wants the common shape uses
   * `getBoardingPasses`.
   */
  getBoardingPassesV2(dotrezToken: string, journeyKey: string): Answer<'boardingPassesKms', BoardingPassesResult> {
    return this.api.graphQuery(
      { ...BOARDING_PASSES_KMS, variables: { dotrezToken, journeyKey } },
      VexaServiceName.BoardingPassService,
      FOR_EVERYBODY,
    );
  }

  /**
   * `__typename` comes after the spread so that it replaces the newer name. A null payload spreads
   * to nothing and becomes an object with only `__typename`, so look at `addToWalletLinks` to tell
   * whether there are passes.
   */
  getAppleWalletPasses(input: WalletPassesInput, useV2 = false): Answer<'appleWalletPasses', AppleWalletPassesPayload> {
    if (!useV2) return this.getAppleWalletPassesV1(input);
    return this.getAppleWalletPassesV2(input).pipe(
      map((answer) => ({
        ...answer,
        data: answer.data && { appleWalletPasses: { ...answer.data.appleWalletPassesKms, __typename: 'AppleWalletPassesPayload' } },
      })),
    );
  }

  getAppleWalletPassesV1(input: WalletPassesInput): Answer<'appleWalletPasses', AppleWalletPassesPayload> {
    return this.wallet(APPLE_WALLET_PASSES, input);
  }

  getAppleWalletPassesV2(input: WalletPassesInput): Answer<'appleWalletPassesKms', AppleWalletPassesPayload> {
    return this.wallet(APPLE_WALLET_PASSES_KMS, input);
  }

  /**
   * Converts as for Apple, with a single link: `googleWalletPassesKms` holding a link becomes
   * `googleWalletPasses` holding the same link.
   */
  getGoogleWalletPasses(input: WalletPassesInput, useV2 = false): Answer<'googleWalletPasses', GoogleWalletPassesPayload> {
    if (!useV2) return this.getGoogleWalletPassesV1(input);
    return this.getGoogleWalletPassesV2(input).pipe(
      map((answer) => ({
        ...answer,
        data: answer.data && { googleWalletPasses: { ...answer.data.googleWalletPassesKms, __typename: 'GoogleWalletPassesPayload' } },
      })),
    );
  }

  getGoogleWalletPassesV1(input: WalletPassesInput): Answer<'googleWalletPasses', GoogleWalletPassesPayload> {
    return this.wallet(GOOGLE_WALLET_PASSES, input);
  }

  getGoogleWalletPassesV2(input: WalletPassesInput): Answer<'googleWalletPassesKms', GoogleWalletPassesPayload> {
    return this.wallet(GOOGLE_WALLET_PASSES_KMS, input);
  }

  /**
   * `T` is inferred from the return type of the calling method and isn't checked at run time, so
   * that type must match the root field of the document passed in.
   */
  private wallet<T>(document: { operationName: string; query: string }, input: WalletPassesInput) {
    return this.api.graphMutation<T>({ ...document, variables: { input } }, VexaServiceName.BoardingPassService, FOR_EVERYBODY);
  }
}
