import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, scan, switchMap } from 'rxjs';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import type { Cobrand5050 } from '../../core/cms/cms-content';
import { CmsService } from '../../core/cms/cms-service';
import { RichTextConverterPipe } from '../../core/cms/rich-text-converter-pipe';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { StoreService } from '../../core/state/store-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { openWebLink, webLink } from './web-link';

type ClickCallback = (content: Cobrand5050, analytics: GoogleAnalyticsSendService) => void;

/** The airline's text about its credit card. Card holders see a different one from everybody else. */
@Component({
  selector: 'cobrand-fifty-fifty',
  imports: [ButtonsSecondary, Hyperlink, RichTextConverterPipe, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './cobrand-fifty-fifty.html',
})
export class CobrandFiftyFifty {
  private readonly cms = inject(CmsService);
  private readonly analytics = inject(GoogleAnalyticsSendService);

  readonly clickCallback = input<ClickCallback>(({ buttonLink }) => openWebLink(buttonLink));

  private readonly isNonProduction = ['staging', 'development'].includes(inject(KVQ_CONFIG).envName);
  /** Undefined until the first answer, or null if there is nothing to show. If a later request fails, the last content stays. */
  protected readonly content = toSignal(
    inject(StoreService).isCardHolder$.pipe(
      switchMap((isCardHolder) =>
        this.cms.getDashboardCobrand(!!isCardHolder, this.isNonProduction).pipe(
          map((content): Cobrand5050 | null => content),
          catchError(() => of(null)),
        ),
      ),
      scan((shown, next) => next ?? shown),
    ),
  );
  protected readonly termsLink = computed(() => webLink(this.content()?.termsLink));

  protected onButtonClick(content: Cobrand5050) {
    this.clickCallback()(content, this.analytics);
  }
}
