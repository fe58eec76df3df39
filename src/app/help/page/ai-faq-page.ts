import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { GladlyConfig } from '../../core/config/config-tokens';
import { SharedLinks } from '../../core/config/shared-links';
import { BrowserService } from '../../platform/browser/browser-service';
import { TopNavbar } from '../../ui/header/top-navbar';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { EXPLORE_TOPICS_FALLBACK_ACTION } from '../answers/entry/gladly-ai-explore-topics';
import { GladlyAiSearch } from '../answers/gladly-ai-search';
import { closeArticleOnBack } from './close-article-on-back';

/** The global variables in which the help centre's script finds its settings and notes that it has run. */
interface HelpCentreWindow extends Window {
  gladlyHCConfig?: { api: string; orgId: string; brandId: string; cdn: string; selector: string };
  gladlyHCLoaded?: boolean;
}

const SCRIPT_ID = 'gladly-hc-script';
/** The link back from an article, which exists only while an article is open. */
const ARTICLE_MARKER = '.gladlyHC-answerDetail-backLink';

function exploreTopics() {
  const browser = inject(BrowserService);
  return () => void browser.openPage(`${SharedLinks.BaseFlytavroLink}${SharedLinks.SupportLink}?showTopics=true`);
}

/** Answers the traveller's questions, with the whole help centre below. */
@Component({
  selector: 'booking-mobile-ai-faq',
  imports: [GladlyAiSearch, IonContent, Sky, TopNavbar],
  providers: [{ provide: EXPLORE_TOPICS_FALLBACK_ACTION, useFactory: exploreTopics }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles must also apply to the help centre's own elements, which aren't part of this component's template.
  encapsulation: ViewEncapsulation.None,
  template: `
    <ion-content>
      <app-sky><booking-mobile-top-navbar headerTitle="Info & FAQs" showBackButton defaultHref="/tabs/more" /></app-sky>
      @if (showAiSearch()) {
        <shared-gladly-ai-search [showResultsBackButton]="false" />
      }
      <div id="gladly-help-center" class="page-column"></div>
    </ion-content>
  `,
  styleUrl: './help-centre.css',
})
export class AiFaqPage {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly config = inject(GladlyConfig);
  private readonly window: HelpCentreWindow = window;
  private readonly conversation = viewChild(GladlyAiSearch);

  /** Hidden while an article is open, because the article takes up the whole page. */
  protected readonly showAiSearch = signal(true);

  constructor() {
    const analytics = inject(GoogleAnalyticsSendService);
    const { entered$, left$ } = pageVisits();
    analytics.sendClickEvent('ai_faq:page_entry', 'page_view');
    this.observeArticleDetail();
    entered$.pipe(takeUntilDestroyed()).subscribe(() => {
      this.loadGladlyHelpCenter();
      this.reconcileAiSearchVisibility();
    });
    left$.pipe(takeUntilDestroyed()).subscribe(() => this.conversation()?.reset());
    closeArticleOnBack(() => {
      const link = this.articleLink();
      link?.click();
      return !!link;
    });
    inject(DestroyRef).onDestroy(() => {
      analytics.sendClickEvent('ai_faq:page_exit', 'page_exit');
      this.window.gladlyHCLoaded = false;
    });
  }

  /** The script belongs to the page and is removed with it. If loading fails, the next visit tries again. */
  private loadGladlyHelpCenter() {
    if (document.getElementById(SCRIPT_ID)) return;
    const { gladlyApi: api, gladlyOrgId: orgId, cdnUrl: cdn } = this.config;
    this.window.gladlyHCConfig = { api, orgId, brandId: 'flytavro-en-us', cdn, selector: '#gladly-help-center' };
    const script = document.createElement('script');
    Object.assign(script, { id: SCRIPT_ID, type: 'text/javascript', src: `${cdn}/help-center/hcl.js`, onerror: () => script.remove() });
    this.host.append(script);
  }

  /** Watches only the help centre's own element, because the answers above appear and disappear with the article. */
  private observeArticleDetail() {
    const changes = new MutationObserver(() => this.reconcileAiSearchVisibility());
    afterNextRender(() => changes.observe(this.host.querySelector('#gladly-help-center')!, { childList: true, subtree: true }));
    inject(DestroyRef).onDestroy(() => changes.disconnect());
  }

  private reconcileAiSearchVisibility() {
    this.showAiSearch.set(!this.articleLink());
  }

  private articleLink() {
    return this.host.querySelector<HTMLElement>(`#gladly-help-center ${ARTICLE_MARKER}`);
  }
}
