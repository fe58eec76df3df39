/*
 * Shows other ways to reach the airline when the chat isn't available. The signals decide whether
 * a login is offered and whether the contacts are unfolded, and the list of contacts supplies
 * their texts and links. Login and sign-up first report the press and then share one path through
 * the auth service, which gets the address that leads back to the chat.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { SharedLinks } from '../../core/config/shared-links';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ChatBubble } from '../../ui/icons/chat-bubble';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { EnvelopeIcon } from './envelope-icon';
import { hasChat } from './gladly-chat-plugin';
import { PhoneIcon } from './phone-icon';
import { SUPPORT_NUMBER } from './support-number';

/** The page that opens the chat after the login. */
const RETURN_ADDRESS = '/tabs/more?openChat=true';

/** The page for travellers who can't chat. It offers the airline's phone number and email address, and a login if that leads to the chat. */
@Component({
  selector: 'booking-mobile-unauthenticated-live-chat',
  imports: [
    ButtonsPrimary,
    ChatBubble,
    ChevronIcon,
    EnvelopeIcon,
    Hyperlink,
    IonContent,
    NgTemplateOutlet,
    PhoneIcon,
    RouterLink,
    Sky,
    TopNavbar,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './unauthenticated-live-chat-page.html',
})
export class UnauthenticatedLiveChatPage {
  private readonly auth = inject(AuthService);
  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Undefined until the store gives a first value, which counts as signed out, so a phone with the
   * chat offers the login meanwhile.
   */
  private readonly signedIn = toSignal(inject(StoreService).authenticated$);
  /** Browsers have no chat, so a login wouldn't help there. */
  protected readonly canLogIn = computed(() => hasChat() && !this.signedIn());
  protected readonly contactsExpanded = signal(false);
  /**
   * The link needs the full number, because the displayed form has lost its country code:
   * +12223334444 is shown as (222) 333-4444.
   */
  protected readonly contacts = [
    {
      kind: 'text',
      title: 'Text us',
      note: '(quicker response)',
      value: SUPPORT_NUMBER.national,
      link: `sms:${SUPPORT_NUMBER.international}?&body=I%20need%20help`,
      report: 'text_us',
    },
    {
      kind: 'e-mail',
      title: 'Email us',
      note: '(slower response)',
      value: SharedLinks.MailToLink.replace('mailto:', ''),
      link: SharedLinks.MailToLink,
      report: 'email_us',
    },
  ];

  constructor() {
    // Folds the contacts at each visit, since Ionic can keep a page alive and then doesn't run its
    // constructor again. Without an argument, `takeUntilDestroyed` works only in an injection
    // context such as this constructor.
    pageVisits()
      .entered$.pipe(takeUntilDestroyed())
      .subscribe(() => this.contactsExpanded.set(false));
  }

  protected logIn() {
    this.report('log_in');
    this.begin(false);
  }

  protected signUp() {
    this.report('sign_up');
    this.begin(true);
  }

  protected toggleContacts() {
    this.contactsExpanded.update((isExpanded) => !isExpanded);
  }

  /**
   * Puts the page's prefix before the name, so `log_in` is sent as `live_chat_teaser:log_in`.
   */
  protected report(press: string) {
    this.analytics.sendClickEvent(`live_chat_teaser:${press}`, 'click');
  }

  /**
   * Runs on a press, outside the injection context, so `takeUntilDestroyed` needs the stored
   * `DestroyRef`.
   */
  private begin(signup: boolean) {
    this.auth.loginUser(RETURN_ADDRESS, signup).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }
}
