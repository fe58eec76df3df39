/*
 * Loads an editor's page and turns it into the signals that the template reads. A change of
 * identifier or name starts a request, whose outcome ends up in `landingPageData` and
 * `queryStatus`. The list of blocks, their colour matches, the look and the heading are all
 * computed from that data. A failure sets the error status and is reported once through
 * `loadingError`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, map, switchMap, tap } from 'rxjs';
import type { LandingPageEntry } from '../../../core/cms/cms-content';
import { FiftyFifty } from '../blocks/fifty-fifty';
import { colorMatches } from './color-matches';
import { LandingPageService } from './landing-page-service';
import { SharedLoading } from './shared-loading';
import { TextSection } from './text-section';
import { ThreeAcross } from './three-across';
import { YoutubeEmbed } from './youtube-embed';

export enum LandingPageQueryStatus {
  NotSent = 'not sent',
  Loading = 'loading',
  Error = 'error',
  Success = 'success',
}

interface Look {
  ground: string;
  title: string;
  text: string;
}

/**
 * Class names by the editor's background colour. A colour that isn't listed here, or none at all,
 * gets `plainLook`.
 */
const looks: Readonly<Partial<Record<string, Look>>> = {
  blue: { ground: 'bg-primary', title: 'text-white', text: 'text-white' },
  tan: { ground: 'bg-[#fff5ed]', title: 'text-status', text: 'text-status' },
  white: { ground: 'bg-white', title: 'text-ink-navy', text: 'text-ink' },
};
const plainLook: Look = { ground: '', title: '', text: '' };

/**
 * A part of a page that an editor builds from blocks. If it can't be loaded, the rest of the page appears without it. When a link is
 * pressed, the page opens it.
 */
@Component({
  selector: 'shared-landing-page',
  imports: [FiftyFifty, SharedLoading, TextSection, ThreeAcross, YoutubeEmbed],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './landing-page-view.html',
})
export class LandingPageView {
  private readonly landingPages = inject(LandingPageService);

  /** The editor's page, by its identifier or by its name. Either is enough. */
  readonly pageId = input<string>();
  readonly slug = input<string>();

  readonly linkClicked = output<string>();
  readonly loadingError = output();

  private readonly queryStatus = signal(LandingPageQueryStatus.NotSent);
  protected readonly landingPageData = signal<LandingPageEntry | null>(null);
  /**
   * Counts as loading even before a request is sent, so the time until an identifier or name
   * arrives is covered too.
   */
  protected readonly isLoading = computed(() =>
    [LandingPageQueryStatus.NotSent, LandingPageQueryStatus.Loading].includes(this.queryStatus()),
  );
  protected readonly hasFailed = computed(() => this.queryStatus() === LandingPageQueryStatus.Error);

  /**
   * Gaps are removed before the colours are compared, so the block above is the nearest one that
   * exists.
   */
  protected readonly subComponents = computed(() =>
    (this.landingPageData()?.landingPageSubcomponentsCollection?.items ?? []).filter((block) => !!block),
  );
  /**
   * Has one entry for each of `subComponents`, in the same order, so both can be read by the same
   * index.
   */
  protected readonly bgColorMatches = computed(() => colorMatches(this.landingPageData() ?? {}, this.subComponents()));
  protected readonly flightSearchComponent = computed(() =>
    this.subComponents().find(({ __typename }) => __typename === 'FlightSearchComponent'),
  );
  protected readonly isSearchOnTop = computed(() => {
    const search = this.flightSearchComponent();
    // Checking the type name again narrows the union, which lets TypeScript read `topOfPage`.
    return search?.__typename === 'FlightSearchComponent' && !!search.topOfPage;
  });

  protected readonly look = computed(() => looks[this.landingPageData()?.backgroundColor ?? ''] ?? plainLook);
  /** All other headings are only for screen readers. */
  protected readonly isHeadingShown = computed(() => !!this.landingPageData()?.headerTitle?.trim());
  protected readonly topLevelHeading = computed(() => {
    const { headerTitle, pageTitle } = this.landingPageData() ?? {};
    // Uses `||` and not `??`, so that a blank title also falls through: a `headerTitle` of spaces
    // and a `pageTitle` of ' WiFi ' give 'WiFi'.
    return headerTitle?.trim() || pageTitle?.trim() || this.fallbackHeading();
  });
  /**
   * Looks only at the first block: the title of a text section, or of the text above a row of
   * cards. Anything else gives an empty heading.
   */
  private readonly fallbackHeading = computed(() => {
    const [first] = this.subComponents();
    if (first?.__typename === 'TextSectionComponent') return first.title?.trim() ?? '';
    return (first?.__typename === 'ThreeAcrossComponent' && first.textComponentReference?.title?.trim()) || '';
  });

  constructor() {
    // Both inputs are joined in one object, so changing them together sends one request. A newer
    // request replaces one still under way. This has to run in the constructor, because
    // `toObservable` and `takeUntilDestroyed` need the injection context.
    toObservable(computed(() => ({ id: this.pageId(), slug: this.slug() })))
      .pipe(
        filter(({ id, slug }) => !!id || !!slug),
        tap(() => this.queryStatus.set(LandingPageQueryStatus.Loading)),
        switchMap(({ id, slug }) => this.landingPages.getLandingPage(id, slug)),
        map((page) => {
          // Throwing inside the stream treats such a page like a failed request. An empty list of
          // blocks is still accepted.
          if (!page.landingPageSubcomponentsCollection) throw new Error('A landing page without blocks');
          return page;
        }),
        takeUntilDestroyed(),
      )
      .subscribe({
        next: (page) => {
          this.landingPageData.set(page);
          this.queryStatus.set(LandingPageQueryStatus.Success);
        },
        // An error ends the subscription, so later changes of the inputs no longer load anything.
        error: () => {
          this.queryStatus.set(LandingPageQueryStatus.Error);
          this.loadingError.emit();
        },
      });
  }
}
