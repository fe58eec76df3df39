import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import type { GraphqlRequest } from '../../core/api/vexa-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { APPLY_PRESCREEN, OFFER, ONBOARD_APPLICATION, POST_IN, POSTBACK_STATUS, PRESCREEN_CAPTURE } from './offer-documents';
import type {
  MemberInfo,
  Offer,
  OfferSettings,
  OnboardApplicationInput,
  PostbackStatus,
  PostInAttributes,
  PostInResult,
  PrescreenAcceptanceCode,
  PrescreenOffer,
} from './offer-model';

const PUBLIC = { withAuth: false, isPublic: true, graphPath: true };
const OF_MEMBER = { graphPath: true };

/** Sends requests to the issuer of the airline's card, through the gateway. */
@Injectable({ providedIn: 'root' })
export class BarclaysApplyApi {
  private readonly api = inject(VexaApiService);

  offer({ channel, offerStrategy, subChannel }: OfferSettings): Observable<Offer> {
    const offer = {
      brand: 'TQ',
      channel,
      productType: 'CBCC',
      market: 'US',
      offerStrategy,
      isTargetedOffer: false,
      ...(subChannel && { subChannel }),
    };
    return this.ask<{ offer?: Offer | null }>({ ...OFFER, variables: { offer } }, PUBLIC).pipe(map((data) => found(data.offer)));
  }

  prescreen(offerId: string, member: MemberInfo): Observable<PrescreenOffer> {
    const request = { ...APPLY_PRESCREEN, variables: { input: { offerId, ...member } } };
    return this.ask<{ applyPreScreen?: { offer?: PrescreenOffer | null } | null }>(request).pipe(
      map((data) => found(data.applyPreScreen?.offer)),
    );
  }

  capture(prescreenId: string, acceptanceCode: PrescreenAcceptanceCode): Observable<{ status?: string | null }> {
    const request = { ...PRESCREEN_CAPTURE, variables: { input: { prescreenId, acceptanceCode } } };
    return this.ask<{ prescreenOfferCapture?: { status?: string | null } | null }>(request).pipe(
      map((data) => found(data.prescreenOfferCapture)),
    );
  }

  postIn(postIn: PostInAttributes): Observable<PostInResult> {
    return this.ask<{ postIn?: { postInResult?: PostInResult | null } | null }>({ ...POST_IN, variables: { postIn } }).pipe(
      map((data) => found(data.postIn?.postInResult)),
    );
  }

  /** The number that earns the commission for an application on board. */
  commissionNumber(input: OnboardApplicationInput): Observable<string> {
    return this.api
      .graphMutation<{
        onboardApplication?: { commissionNumber?: string | null } | null;
      }>({ ...ONBOARD_APPLICATION, variables: { input } }, VexaServiceName.BarclaysApplyService, PUBLIC)
      .pipe(
        map(({ data }) => {
          if (!data) throw new Error('No data returned from onboard application');
          return data.onboardApplication?.commissionNumber ?? '';
        }),
      );
  }

  /** For the member's latest application. */
  postbackStatus(programNumber: string, navToken: string): Observable<PostbackStatus | null> {
    const request = { ...POSTBACK_STATUS, variables: { redisKey: `postback:${programNumber}`, navToken } };
    return this.api.graphQuery<{ postbackStatus?: PostbackStatus | null }>(request, VexaServiceName.BarclaysCardService, OF_MEMBER).pipe(
      map(({ data, errors }) => {
        // The issuer's codes may only be in the message.
        if (errors) throw new Error(JSON.stringify(errors));
        return data?.postbackStatus ?? null;
      }),
    );
  }

  private ask<T>(request: GraphqlRequest, options: object = OF_MEMBER): Observable<T> {
    return this.api.graphMutation<T>(request, VexaServiceName.BarclaysApplyService, options).pipe(map((answer) => dataOf(answer)));
  }
}

function found<T>(value: T | null | undefined): T {
  if (!value) throw failureOf({ message: 'The card’s issuer has no answer.' });
  return value;
}
