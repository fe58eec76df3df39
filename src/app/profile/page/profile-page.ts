import { ChangeDetectionStrategy, Component, computed, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Platform } from '@ionic/angular/platform';
import { filter, firstValueFrom, Subject, takeUntil } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { MobileOtherRoutes, MobileProfileRoutes } from '../../core/navigation/routes';
import { TabName } from '../../core/navigation/tab-name';
import { StoreService } from '../../core/state/store-service';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { TopNavbar } from '../../ui/header/top-navbar';
import { BackPriority } from '../../ui/modal/back-priority';
import { LoadFailure } from '../../ui/page/load-failure';
import { scrollUpWithTab } from '../../ui/page/scroll-up-with-tab';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { Sky } from '../../ui/sky/sky';
import { ProfileLoyaltyHeader } from './profile-loyalty-header';
import { profileTitle } from './profile-title';

const ACCOUNT = 'account';

/** The account's frame, which stays alive. Inside it is the menu or one of the account's pages, created again for each visit. */
@Component({
  selector: 'app-profile',
  imports: [ButtonsTextLink, IonContent, LoadFailure, ProfileLoyaltyHeader, RouterOutlet, Skeleton, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(ionViewWillEnter)': 'enter()',
    '(ionViewWillLeave)': 'leave()',
  },
  template: `
    <ion-content>
      <div class="page">
        <app-sky>
          <booking-mobile-top-navbar
            class="capitalize"
            theme="sky-blue"
            [headerTitle]="title()"
            [showBackButton]="!showLogout()"
            [defaultHref]="menu"
          />
        </app-sky>
        <div class="page-column grid grid-cols-1 content-start gap-4">
          @if (user()) {
            <shared-profile-loyalty-header [visit]="visits()" [isLine]="!showLogout()" />
            <div class="grid grid-cols-1 gap-4"><router-outlet class="hidden" /></div>
          } @else if (auth.isAccountMissing()) {
            <app-load-failure text="We couldn't load your account." (again)="auth.loadAccountAgain()" />
          } @else {
            <app-skeleton label="Loading your account" height="640px" />
          }
          @if (isSignedIn() && showLogout()) {
            <button
              type="button"
              class="relative justify-self-center after:absolute after:-inset-3"
              sharedButtonsTextLink
              size="medium"
              (click)="logOut()"
            >
              Log Out
            </button>
          }
        </div>
      </div>
    </ion-content>
  `,
  // Keeps the focused element from being hidden under the sticky header.
  styles: `
    ion-content::part(scroll) {
      scroll-padding-top: 144px;
    }
  `,
})
export class ProfilePage {
  private readonly router = inject(Router);
  protected readonly auth = inject(AuthService);
  private readonly platform = inject(Platform);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly store = inject(StoreService);
  protected readonly isSignedIn = toSignal(this.store.authenticated$);
  protected readonly user = toSignal(this.store.userNullable$);
  private readonly content = viewChild(IonContent);

  /** Known from the start, so that nothing moves when the page is entered. */
  protected readonly title = signal(profileTitle(this.router.url));
  protected readonly showLogout = computed(() => this.title() === ACCOUNT);
  protected readonly visits = signal(0);
  protected readonly menu = MobileProfileRoutes.AccountMenu;
  private readonly home = MobileOtherRoutes.Home;
  private readonly left$ = new Subject<void>();
  private backButton?: { unsubscribe(): void };

  constructor() {
    scrollUpWithTab(TabName.Profile, this.content);
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  protected enter() {
    this.leave();
    this.title.set(profileTitle(this.router.url));
    this.visits.update((count) => count + 1);
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntil(this.left$),
      )
      .subscribe(({ urlAfterRedirects }) => this.follow(urlAfterRedirects));
    // Lower than the priority for closing dialogs: the back button must close an open dialog before it leaves the account.
    const priority = BackPriority.Pages - 1;
    this.backButton = this.platform.backButton.subscribeWithPriority(priority, () => void this.router.navigateByUrl(this.home));
  }

  protected leave() {
    this.left$.next();
    this.backButton?.unsubscribe();
  }

  protected logOut() {
    void firstValueFrom(this.auth.logoutUser(), { defaultValue: undefined });
  }

  private follow(url: string) {
    if (!url.includes(MobileProfileRoutes.Profile)) return;
    const title = profileTitle(url);
    if (title === this.title()) return;
    this.title.set(title);
    // Scrolls before the new page is rendered, because that page may scroll to one of its cards.
    void this.content()?.scrollToTop(0);
    // The pressed link is gone with its page, so the keyboard and the screen reader continue from the title.
    if (document.activeElement === document.body) this.host.querySelector('h1')?.focus({ preventScroll: true });
  }
}
