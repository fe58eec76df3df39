import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { parsePhoneNumberFromString } from 'libphonenumber-js';
import { delivered } from '../../core/account/delivered';
import { storedEmail, storedMobile } from '../../core/account/profile-entries';
import { UserService } from '../../core/account/user-service';
import { PRIVACY_POLICY_URL, PROFILE_ROUTES } from '../../core/config/config-tokens';
import { SharedLinks } from '../../core/config/shared-links';
import type { CommunicationPreferences, CommunicationWishes, Profile } from '../../core/model/account';
import { BrowserService } from '../../platform/browser/browser-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import type { VisitLoad } from '../../ui/page/load-each-visit';
import { savesOneByOne } from '../../ui/saving';
import { TrackClick } from '../../ui/track-click/track-click';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { isReadyToSave, stillHolds } from '../form-state';
import { EmailOptIn } from '../opt-ins/email-opt-in';
import { isUnder18, storedOptIns } from '../opt-ins/opt-in-rules';
import { OptInsFailure } from '../opt-ins/opt-ins-failure';
import { TextOptIns } from '../opt-ins/text-opt-ins';
import { privacyTags } from './privacy-tags';

/** The messages that the airline may send, and the phone number and address that receive them. */
@Component({
  selector: 'app-messages-card',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    EmailOptIn,
    Hyperlink,
    OptInsFailure,
    ProfileCard,
    ReactiveFormsModule,
    RouterLink,
    TextOptIns,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './messages-card.html',
})
export class MessagesCard {
  private readonly users = inject(UserService);
  private readonly browser = inject(BrowserService);
  private readonly privacyPolicy = inject(PRIVACY_POLICY_URL);

  readonly profile = input.required<Profile>();
  readonly preferences = input.required<VisitLoad<CommunicationPreferences>>();

  protected readonly form = inject(NonNullableFormBuilder).group({ smsOperations: false, smsMarketing: false, emailMarketing: false });
  protected readonly isReady = isReadyToSave(this.form);
  protected readonly saving = savesOneByOne();

  protected readonly detailsPath = inject(PROFILE_ROUTES).PersonalDetails;
  protected readonly phoneNumber = computed(() => phoneText(this.profile()));
  protected readonly email = computed(() => storedEmail(this.profile())?.address ?? '');
  protected readonly areOptInsKnown = computed(() => !!this.preferences().value());
  protected readonly isUnder18 = computed(() => isUnder18(this.profile()));
  protected readonly isMarketingOn = signal(false);

  constructor() {
    effect(() => {
      const preferences = this.preferences().value();
      if (!preferences) return;
      const optIns = storedOptIns(untracked(this.profile), preferences);
      this.isMarketingOn.set(optIns.smsMarketing);
      this.form.reset(optIns);
    });
  }

  protected save() {
    const wishes = this.readWishes();
    if (!Object.keys(wishes).length) return;
    const sent = this.form.getRawValue();
    const save$ = this.users.updatePreferences(wishes).pipe(delivered((data) => data.updateCommunicationPreferences?.preferences));
    this.saving.run(save$, {
      saved: 'Communication Preferences Saved!',
      done: () => {
        if (sent.smsMarketing) this.isMarketingOn.set(true);
        if (stillHolds(this.form, sent)) this.form.markAsPristine();
      },
    });
  }

  protected viewTermsOfUse() {
    void this.browser.openPage(`${SharedLinks.BaseFlytavroLink}${SharedLinks.TermsOfUseLink}`);
  }

  protected viewPrivacyPolicy() {
    void this.browser.openPage(this.privacyPolicy, privacyTags);
  }

  private readWishes(): CommunicationWishes {
    const { smsOperations, smsMarketing, emailMarketing } = this.form.controls;
    const wishes: CommunicationWishes = {};
    if (smsOperations.dirty) wishes.smsOperations = smsOperations.value;
    if (smsMarketing.dirty && smsMarketing.value) wishes.smsMarketing = true;
    if (emailMarketing.dirty) wishes.emailMarketing = !this.isUnder18() && emailMarketing.value;
    return wishes;
  }
}

/** The number in its country's own format after the calling code; empty if it isn't a valid number. */
function phoneText(profile: Profile) {
  const { countryCode, number } = storedMobile(profile) ?? {};
  const code = countryCode?.replace(/\D/g, '') || '1';
  const national = number && parsePhoneNumberFromString(`+${code}${number}`)?.formatNational();
  return national ? `+${code} ${national}` : '';
}
