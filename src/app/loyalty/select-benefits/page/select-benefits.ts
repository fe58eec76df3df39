/*
 * Runs the choice of benefits in two steps, all levels and then a single level, followed by
 * confirmation in dialogs. The tier signal tells the steps apart. Picks are kept as pending
 * selections in SelectBenefitsService, and the lists, discounts and review data are computed from
 * them and the store's answer. Choosing a level sets tier and the active choice, continuing stores
 * the pick, and confirming sends the picks and ends in the success dialog. Navigation passes
 * through canDeactivate, so picks have to be cleared before a route change that shouldn't raise
 * the question.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { LoyaltyStoreService } from '../../../core/account/loyalty-store-service';
import { SharedLinks } from '../../../core/config/shared-links';
import type { ChoiceBenefit } from '../../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../../core/model/select-benefits';
import { StoreService } from '../../../core/state/store-service';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsTertiary } from '../../../ui/buttons/buttons-tertiary';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { focusHeading } from '../../../ui/header/focus-heading';
import { DialogService } from '../../../ui/modal/dialog-service';
import { LoadFailure } from '../../../ui/page/load-failure';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { TrackClick } from '../../../ui/track-click/track-click';
import { benefitLists } from '../benefit-lists';
import { isConfirmed } from '../benefit-states';
import { highestDiscount, offeredDiscount, overriddenPicks, pickedDiscount } from '../buddy-discounts';
import { LevelSelectionCard } from '../cards/level-selection-card';
import { SelectBenefitCard } from '../cards/select-benefit-card';
import { SelectBenefitsCancelModal } from '../modals/select-benefits-cancel-modal';
import { SelectBenefitsReviewModal } from '../modals/select-benefits-review-modal';
import { SelectBenefitsSuccessModal } from '../modals/select-benefits-success-modal';
import { ChosenOtherwise, SelectBenefitsService } from '../select-benefits-service';
import type { SelectedBenefit } from '../selected-benefit';
import { chosenOffer, formatExpirationDate, selectedBenefits } from '../selected-benefit';

/**
 * The dialogs are found again by these ids, so closing them needs no stored reference and does
 * nothing if they aren't open.
 */
const REVIEW_ID = 'select-benefits-review-modal';
const CANCEL_ID = 'select-benefits-cancel-modal';
const OVERVIEW = 'choose benefits overview';
const TOAST_MILLIS = 7000;
/**
 * Covers 1 to 6. Other counts appear as digits, so 7 gives "You've earned 7 Tavry Select
 * Benefits!".
 */
const numberToString: Readonly<Partial<Record<number, string>>> = { 1: 'a', 2: 'two', 3: 'three', 4: 'four', 5: 'five', 6: 'six' };

/** Lets a member choose a benefit for each level. A pick becomes final only when it is confirmed. */
@Component({
  selector: 'shared-select-benefits',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsTertiary,
    ButtonsTextLink,
    Hyperlink,
    LevelSelectionCard,
    LoadFailure,
    SelectBenefitCard,
    Skeleton,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './select-benefits.html',
})
export class SelectBenefits {
  private readonly selectBenefits = inject(SelectBenefitsService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly dialogs = inject(DialogService);
  private readonly notifications = inject(NotificationService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  readonly isMobileApp = input(false, { transform: booleanAttribute });
  /** The address of the page's own back link, which is shown only outside the app. */
  readonly backRouteUrl = input<string>();

  readonly scrollToTop = output();

  private readonly stepTitle = viewChild<ElementRef<HTMLElement>>('stepTitle');

  /**
   * Routes inside the app lie under the tabs, so the dashboard becomes
   * /tabs/profile/loyalty-dashboard there and /profile/loyalty-dashboard elsewhere.
   */
  private readonly mobilePrefix = computed(() => (this.isMobileApp() ? '/tabs' : ''));
  /**
   * With requireSync, toSignal throws unless the subject emits during subscription, so both
   * subjects must already hold a value, even an empty one.
   */
  private readonly answer = toSignal(this.loyaltyStore.selectBenefitsSubject, { requireSync: true });
  private readonly confirmedInfo = toSignal(this.loyaltyStore.selectedChoiceBenefitInfoSubject, { requireSync: true });
  private readonly offers = this.selectBenefits.benefitsPerLevel;
  private readonly picks = computed(() => this.lists().pending);

  /**
   * Loading is tested first, so an answer that hasn't arrived yet isn't taken for a failure. Once
   * loaded, both an answer and at least one level with offers are needed, because nothing could be
   * chosen without offers.
   */
  protected readonly state = computed(() => {
    if (!this.selectBenefits.dataLoaded()) return 'loading';
    return this.answer() && this.offers().size ? 'ready' : 'failed';
  });
  protected readonly selectionsAvailable = computed(() => this.answer()?.selectionsAvailable ?? 0);
  /**
   * A count of 0 has two meanings, told apart by the confirmed list: everything has been chosen,
   * or nothing has been earned. A count of 1 reads "a Tavry Select Benefit", and 2 reads "two
   * Tavry Select Benefits".
   */
  protected readonly heading = computed(() => {
    const count = this.selectionsAvailable();
    if (!count && this.lists().confirmed.length) return "You've chosen all your Tavry Select Benefits!";
    if (!count) return "You haven't earned any Tavry Select Benefits yet!";
    return `You've earned ${numberToString[count] ?? count} Tavry Select ${count > 1 ? 'Benefits' : 'Benefit'}!`;
  });
  /**
   * Combines the airline's answer with the local picks, so storing or clearing a pick moves its
   * choice between the lists without a reload.
   */
  protected readonly lists = computed(() => benefitLists(this.answer()?.choiceBenefits ?? [], this.selectBenefits.pendingSelections()));
  /**
   * Puts open choices first, then unconfirmed picks, then confirmed ones.
   */
  protected readonly choices = computed(() => [...this.lists().available, ...this.lists().pending, ...this.lists().confirmed]);

  /** The level for which the member is choosing a benefit, or undefined while all levels are shown. */
  protected readonly tier = signal<number | undefined>(undefined);
  protected readonly currentSelection = signal<ChoiceBenefitCode | undefined>(undefined);
  protected readonly expiration = signal('');
  protected readonly codes = ChoiceBenefitCode;
  /**
   * Meaningful only while a level is chosen, since tier is undefined otherwise.
   */
  protected readonly levelName = computed(() => (this.tier() === 4 ? 'Tavry Club' : `Tavry ${this.tier()}`));

  /** Without the current level's own pick, which the member is about to change. */
  protected readonly existingBuddyDiscount = computed(() => {
    const others = this.picks().filter(({ level }) => level !== this.tier());
    // If the confirmed benefits are missing, the result rests on the other picks alone.
    // areDiscountsUnknown reports that case.
    return highestDiscount(this.offers(), others, this.confirmedInfo() ?? []);
  });
  /**
   * True if another choice already gives a strictly higher discount than this level offers, for
   * instance 100 against 50. An equal discount doesn't disable the offer, and neither does a level
   * without offers one above it, so the top level stays open.
   */
  protected readonly disableBuddyDiscount = computed(() => {
    const tier = this.tier();
    return tier !== undefined && this.offers().has(tier + 1) && this.existingBuddyDiscount() > offeredDiscount(this.offers(), tier);
  });
  /**
   * Whether the confirmed benefits couldn't be loaded. They may include a higher discount, and then another discount would be wasted for
   * good.
   */
  protected readonly areDiscountsUnknown = computed(() => !this.confirmedInfo() && this.lists().confirmed.some(isConfirmed));

  /**
   * Guards three things while a request runs: a second confirmation, leaving the page, and the
   * buttons of the review.
   */
  protected readonly confirmingSelections = signal(false);
  private readonly hasFailed = signal(false);
  /**
   * Handed to the review as a live signal and read again after a failure, when it holds just the
   * picks that are still unconfirmed.
   */
  private readonly toConfirm = computed(() => selectedBenefits(this.picks(), this.offers()));
  /** All benefits that the airline has accepted since the review was opened. */
  private taken: SelectedBenefit[] = [];
  /**
   * The number of open choices when the review was opened, from which the success dialog subtracts
   * the benefits taken.
   */
  private availableBefore = 0;

  protected readonly terms = SharedLinks.TavryRewardsLink;

  constructor() {
    // The review's callbacks belong to this component, so the dialog mustn't outlive it.
    inject(DestroyRef).onDestroy(() => this.closeReviewModal());
    // The traveller may have signed out in another tab.
    inject(StoreService)
      .onLogOut$.pipe(takeUntilDestroyed())
      .subscribe(() => [REVIEW_ID, CANCEL_ID].forEach((id) => this.dialogs.getDialogById(id)?.close()));
  }

  /** Shows all levels at the start of each visit, because the page stays alive after the member has left it. */
  begin() {
    this.selectBenefits.loadSelectBenefitData();
    this.showOverview();
    this.analytics.handleNonPageView(OVERVIEW);
  }

  /** Without picks, the member may leave at once. While picks are being confirmed, the member can't leave. */
  canDeactivate(): boolean | Observable<boolean> {
    // Has to come first: the picks still exist during a request, so the next line would open the
    // cancel dialog.
    if (this.confirmingSelections()) return false;
    // Only an explicit true lets the member go. Dismissing the dialog without a button yields
    // undefined and counts as staying.
    return !this.picks().length || this.openCancelModal().closed.pipe(map((mayLeave) => mayLeave === true));
  }

  protected again() {
    this.selectBenefits.loadSelectBenefitData();
  }

  protected readConfirmed() {
    this.selectBenefits.loadSelectedChoiceBenefitInfo(true);
  }

  protected onChooseBenefit(choice: ChoiceBenefit) {
    this.scrollToTop.emit();
    this.tier.set(choice.level);
    this.analytics.handleNonPageView(choice.level === 4 ? 'choose tavry club benefit' : `choose tavry${choice.level} benefit`);
    // Must be set before continue runs, which hands the service a benefit code but no level.
    this.selectBenefits.activeChoiceBenefit.set(choice);
    this.expiration.set(formatExpirationDate(choice.levelYear));
    // Preselects what was picked for this level before, so that coming back to a level doesn't
    // lose the earlier pick.
    this.currentSelection.set(chosenOffer(this.offers(), choice)?.code);
    this.focusStep();
  }

  /**
   * The order matters: the first two steps read tier and currentSelection, which going back to the
   * levels clears.
   */
  protected continue() {
    this.replaceLowerLevelBuddyDiscounts();
    this.selectBenefits.selectBenefit(this.currentSelection());
    this.backToLevelSelection();
    this.scrollToTop.emit();
  }

  /**
   * Stores nothing, so when it is called on its own, an earlier pick for the level stays as it
   * was.
   */
  protected backToLevelSelection() {
    this.showOverview();
    this.analytics.handleNonPageView(OVERVIEW);
    this.focusStep();
  }

  /** Leaving the page triggers the question about unconfirmed picks. */
  protected exitWithoutSaving() {
    void this.router.navigateByUrl(this.dashboard());
  }

  protected confirmSelections() {
    // Starts a new array instead of emptying the old one, which an earlier success dialog was
    // given. Several attempts within one review add to the same array.
    this.taken = [];
    this.availableBefore = this.selectionsAvailable();
    this.hasFailed.set(false);
    this.openReviewModal();
  }

  private showOverview() {
    this.tier.set(undefined);
    this.currentSelection.set(undefined);
  }

  /** The button that led to the step is gone. */
  private focusStep() {
    // Waits for the render that brings in the new step's heading. The injector is passed because
    // this runs outside an injection context.
    afterNextRender(() => focusHeading(this.stepTitle()?.nativeElement), { injector: this.injector });
  }

  private dashboard() {
    return `${this.mobilePrefix()}/profile/loyalty-dashboard`;
  }

  /**
   * Applies when a buddy discount is being stored. It removes the picks that the new discount
   * overrides and tells the member about each, so that those levels can be chosen again.
   */
  private replaceLowerLevelBuddyDiscounts() {
    const tier = this.tier();
    if (this.currentSelection() !== ChoiceBenefitCode.BDDY || tier === undefined) return;
    // The picks are read once before the loop, so clearing one inside it doesn't disturb the
    // iteration.
    for (const pick of overriddenPicks(this.offers(), this.picks(), tier)) {
      this.selectBenefits.clearPendingSelection(pick.level, pick.levelYear);
      const lost = pickedDiscount(this.offers(), pick);
      const level = pick.level === 3 ? 'Tavry 3' : 'Tavry 2';
      // For a choice at level 4 that overrides a 50% pick at level 3, the text names 100% as new,
      // 50% as removed and Tavry 3 as the level to choose again.
      void this.notifications.showNotification(
        `You have upgraded to the Multi-use ${tier === 4 ? 100 : 50}% Buddy Discount. Since Buddy Discounts cannot be stacked, your selection for the Multi-use ${lost}% Buddy Discount has been removed. Please select another option for your ${level} benefit.`,
        { type: NotificationType.Info, timeout: TOAST_MILLIS },
      );
    }
  }

  /**
   * Passes read-only signals, so the open dialog follows the request but can't change its state.
   */
  private openReviewModal() {
    this.dialogs.open(SelectBenefitsReviewModal, {
      title: 'selectBenefitsReviewModal',
      id: REVIEW_ID,
      autoFocus: 'dialog',
      data: {
        selectedBenefits: this.toConfirm,
        confirmingSelections: this.confirmingSelections.asReadonly(),
        error: this.hasFailed.asReadonly(),
        onConfirmClicked: () => this.handleConfirmClicked(),
        onCancelClicked: () => this.closeReviewModal(),
      },
    });
  }

  private closeReviewModal() {
    this.dialogs.getDialogById(REVIEW_ID)?.close();
  }

  /** A confirmation is final, so the request continues even if the member leaves the page. */
  private handleConfirmClicked() {
    if (this.confirmingSelections()) return;
    // Taken before the request, because toConfirm shrinks as picks are accepted and couldn't tell
    // afterwards what was sent.
    const sent = this.toConfirm();
    this.confirmingSelections.set(true);
    this.hasFailed.set(false);
    // eslint-disable-next-line rxjs-angular-x/prefer-takeuntil
    this.selectBenefits.confirmAllPendingSelections().subscribe({
      next: () => {
        this.taken.push(...sent);
        // Must be lowered before the success handler navigates, since canDeactivate refuses to
        // leave while it is true.
        this.confirmingSelections.set(false);
        void this.handleConfirmSuccess();
      },
      // A failure can be partial. Suppose A, B and C were sent, A was accepted, B's level turned
      // out to have another benefit, and C is still pending. Then A joins the taken benefits, the
      // member is told about B, and the review shows an error with C left to retry.
      error: (failure: unknown) => {
        const left = this.toConfirm();
        const otherwise = failure instanceof ChosenOtherwise ? failure.picks : [];
        const isOpen = (benefit: SelectedBenefit) => left.some(({ id }) => id === benefit.id);
        const isLost = (benefit: SelectedBenefit) => otherwise.some(({ selectedUuid }) => selectedUuid === benefit.id);
        // What is neither still pending nor replaced by another choice must have been accepted.
        this.taken.push(...sent.filter((benefit) => !isOpen(benefit) && !isLost(benefit)));
        this.confirmingSelections.set(false);
        for (const { levelName } of otherwise) this.tellOfOtherBenefit(levelName);
        // With nothing left to retry, a single accepted benefit is enough for success. If none was
        // accepted, the notifications have said why, and the review just closes.
        if (!left.length) return this.taken.length ? void this.handleConfirmSuccess() : this.closeReviewModal();
        this.hasFailed.set(true);
        // If the review was closed during the request, it opens again so that the error is seen.
        if (!this.dialogs.getDialogById(REVIEW_ID)) this.openReviewModal();
      },
    });
  }

  private tellOfOtherBenefit(levelName: string) {
    const text = `You have already chosen another ${levelName} benefit. It has been added to your account.`;
    void this.notifications.showNotification(text, { type: NotificationType.Info, timeout: TOAST_MILLIS });
  }

  /** Clears the picks before it leaves the page, which would otherwise ask about them. */
  private async handleConfirmSuccess() {
    this.selectBenefits.clearAllPendingSelections();
    this.showOverview();
    this.closeReviewModal();
    // Waits for the navigation, so the success dialog opens over the dashboard and not over the
    // page being left.
    await this.router.navigateByUrl(this.dashboard());
    this.openSuccessModal();
  }

  /**
   * With 3 open choices before and 2 benefits taken, 1 remains and the primary button leads back
   * to choosing. With 0 left, it leads to the benefits section of the dashboard.
   */
  private openSuccessModal() {
    const remainingBenefitCount = this.availableBefore - this.taken.length;
    const next =
      remainingBenefitCount > 0 ? `${this.mobilePrefix()}/select-benefits` : `${this.dashboard()}?scrollTo=rewards-my-benefits-main`;
    // Uses dialog before its declaration, which works because the function runs on a click, after
    // open has returned.
    const closeAndGo = (url: string) => {
      dialog.close();
      void this.router.navigateByUrl(url);
    };
    const dialog = this.dialogs.open(SelectBenefitsSuccessModal, {
      title: 'selectBenefitsSuccessModal',
      id: 'select-benefits-success-modal',
      data: {
        selectedBenefits: this.taken,
        remainingBenefitCount,
        onPrimaryClicked: () => closeAndGo(next),
        onSecondaryClicked: () => closeAndGo(this.isMobileApp() ? '/tabs/booking' : '/home'),
      },
    });
  }

  /**
   * Opens the dialog when called, not when somebody subscribes to closed.
   */
  private openCancelModal(): DialogRef<boolean> {
    const dialog = this.dialogs.open<boolean>(SelectBenefitsCancelModal, {
      title: 'selectBenefitsCancelModal',
      id: CANCEL_ID,
      data: {
        selectedBenefitCount: this.picks().length,
        // Clears the picks before closing, because the result true lets the pending navigation go
        // ahead.
        onExitClicked: () => {
          this.selectBenefits.clearAllPendingSelections();
          this.showOverview();
          dialog.close(true);
        },
        onReturnClicked: () => dialog.close(false),
      },
    });
    return dialog;
  }
}
