/*
 * Collects a ten-digit code and passes it to CardLinkService, whose result decides which dialog
 * opens. The form has to be changed and valid before anything is sent. When the dialog closes, its
 * result comes back here: true starts another attempt with the same code, and success empties the
 * form. This subscription outlives the component, so the member hears the outcome even on another
 * page.
 */
import type { ComponentType } from '@angular/cdk/portal';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { map, startWith } from 'rxjs';
import { firstNameOf } from '../../../core/model/first-name';
import { StoreService } from '../../../core/state/store-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { FormFieldHint } from '../../../ui/form-field/form-field-hint';
import { TextInput } from '../../../ui/form-field/text-input';
import { DialogService } from '../../../ui/modal/dialog-service';
import { savesOneByOne } from '../../../ui/saving';
import { TrackClick } from '../../../ui/track-click/track-click';
import { CardLinkAlreadyLinkedModal } from './card-link-already-linked-modal';
import { CardLinkGeneralErrorModal } from './card-link-general-error-modal';
import { CardLinkMatchingFailModal } from './card-link-matching-fail-modal';
import type { CardLinkResult } from './card-link-service';
import { CardLinkService } from './card-link-service';
import { CardLinkSuccessModal } from './card-link-success-modal';

/**
 * Shared by the validator, the input mask and fillIn, which have to agree on the length.
 */
const CODE_LENGTH = 10;

/**
 * The Record type demands a dialog for every result, so a new result doesn't compile until it has
 * one.
 */
const modals: Readonly<Record<CardLinkResult, ComponentType<unknown>>> = {
  success: CardLinkSuccessModal,
  fail: CardLinkMatchingFailModal,
  alreadyLinked: CardLinkAlreadyLinkedModal,
  error: CardLinkGeneralErrorModal,
};

/** Links the airline's credit card by the code that the bank has sent by post. */
@Component({
  selector: 'app-link-card',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    FieldLabel,
    FormField,
    FormFieldHint,
    MaskitoDirective,
    ReactiveFormsModule,
    TextInput,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block', tabindex: '-1', role: 'region', 'aria-labelledby': 'link-card-title' },
  templateUrl: './link-card.html',
})
export class LinkCard {
  private readonly cardLink = inject(CardLinkService);
  private readonly dialogs = inject(DialogService);
  private readonly store = inject(StoreService);

  protected readonly tempCodeForm = inject(NonNullableFormBuilder).group({
    tempCode: ['', [Validators.required, Validators.minLength(CODE_LENGTH)]],
  });
  /**
   * Listens to all form events and not just to values, because markAsDirty changes no value.
   * startWith supplies the first value that requireSync demands.
   */
  protected readonly isReady = toSignal(
    this.tempCodeForm.events.pipe(
      startWith(null),
      map(() => this.tempCodeForm.dirty && this.tempCodeForm.valid),
    ),
    { requireSync: true },
  );
  /**
   * One pattern for each of the ten places. They share a single RegExp, which is fine as it has no
   * g flag and so keeps no position.
   */
  protected readonly digits = { mask: Array<RegExp>(CODE_LENGTH).fill(/\d/) };

  private readonly user = toSignal(this.store.userNullable$);
  private readonly claims = toSignal(this.store.userProfile$);
  /**
   * Empty parts are dropped before joining, so a missing first name leaves no space in front.
   */
  protected readonly name = computed(() => {
    const profile = this.user()?.profile;
    return [firstNameOf(profile), profile?.lastName].filter(Boolean).join(' ');
  });
  protected readonly email = computed(() => this.claims()?.email ?? '');

  protected readonly saving = savesOneByOne();

  /** Anybody can write a link with a code, so only its digits are used, and nothing is sent until the member presses the button. */
  fillIn(text: string) {
    // '22-00 1' becomes '22001', which is too short, so the form stays invalid. Longer input is
    // cut after ten digits.
    this.tempCodeForm.setValue({ tempCode: text.replaceAll(/\D/g, '').slice(0, CODE_LENGTH) });
    // Setting a value from code doesn't make the form dirty, and without that isReady would stay
    // false.
    this.tempCodeForm.markAsDirty();
  }

  protected linkCard() {
    // Guards the retry as well, which calls this method without the button.
    if (!this.isReady()) return;
    const link$ = this.cardLink.linkCard(this.tempCodeForm.getRawValue().tempCode);
    this.saving.run(link$, {
      // A text for success alone. The other results give null and are explained by their dialogs.
      saved: (result) => (result === 'success' ? 'Your card is now linked to your Tavry Rewards® account.' : null),
      dialog: (result) => this.tell(result),
      failed: 'We couldn’t link your card. Please try again.',
    });
  }

  private tell(result: CardLinkResult) {
    // The member may have left the page before the dialog opened.
    // eslint-disable-next-line rxjs-angular-x/prefer-takeuntil
    this.dialogs.open<unknown>(modals[result]).closed.subscribe((again) => {
      // Each code can be used only once. An empty field that loses the focus to the dialog would be marked as missing.
      if (result === 'success') this.tempCodeForm.reset();
      // After an error the form still holds the code, so linkCard gets past its check. The dialogs
      // that close without a value end here.
      if (again === true) this.linkCard();
    });
  }
}
