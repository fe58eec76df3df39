/*
 * Collects a guest's name, topic, message and contact details, and sends them as one request to
 * the airline. Which fields are required depends on other answers: `askForCode` follows the
 * category and the "unknown code" box, `askForAddress` the kind of reply, and both swap validators
 * while the form is in use. With a booking's code as input, category and code are filled in and
 * locked instead. `sendToGet` lets one request run at a time; success clears the form and tells
 * the parent, failure leaves the typed values for another try.
 */
import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { maskitoTransform } from '@maskito/core';
import { finalize, map, merge } from 'rxjs';
import { normalizePhoneNumber } from '../../core/model/forms/contact-rules';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { digitsOf, fieldRule, notBlank } from '../../core/model/forms/field-rule';
import { InputMasks, PhoneMasks } from '../../core/model/forms/input-masks';
import { failureMessage } from '../../platform/notifications/failure-message';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { RadioInput } from '../../ui/form-field/radio-input';
import { TextInput } from '../../ui/form-field/text-input';
import { Textarea } from '../../ui/form-field/textarea';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { CustomerContactService } from './customer-contact-service';

const EXISTING = 'AnExistingReservation';
const PAST = 'PastReservation';
const MAX_COMMENTS_LENGTH = 300;
/** The digits with the calling code, which most people leave out. */
const withCallingCode = (typed: string) => digitsOf(normalizePhoneNumber(typed));
/**
 * The callback returns true for a bad number. "(201) 555-0123" becomes 12015550123 and passes; "+2
 * 201 555 0123" doesn't start with 1 and fails.
 */
const phoneRule = fieldRule('phoneNumber', (text) => !/^1\d{10}$/.test(withCallingCode(text)));
/**
 * Accepts either case, as the code is put in capitals on sending.
 */
const CODE_RULES = [Validators.required, Validators.pattern(/^[a-z\d]{6}$/i)];

/** Asks the airline's team to get in touch. If there is a confirmation code, the request is about that booking. */
@Component({
  selector: 'shared-get-contact-form',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    CheckboxInput,
    FieldLabel,
    FormField,
    FormFieldHint,
    MaskitoDirective,
    RadioInput,
    ReactiveFormsModule,
    Select,
    SelectOption,
    Textarea,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-start' },
  templateUrl: './get-contact-form.html',
})
export class GetContactForm implements OnInit {
  private readonly contact = inject(CustomerContactService);
  private readonly notifications = inject(NotificationService);
  private readonly message = failureMessage();
  private readonly destroyRef = inject(DestroyRef);

  readonly recordLocator = input('');
  readonly sendSuccess = output();

  /**
   * The code, phone number and email address start without validators; `ngOnInit` and the handlers
   * it sets up add them as needed. Being non-nullable, the controls go back to these values on a
   * reset, so the kind of reply becomes 'sms' again.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({
    name: ['', [Validators.required, notBlank]],
    category: ['', Validators.required],
    recordLocator: '',
    textBody: '',
    preferredContactMethod: ['sms', Validators.required],
    phoneNumber: '',
    email: '',
    unknownPnr: false,
  });
  protected readonly messageInProgress = signal(false);
  protected readonly codeMask = InputMasks.confirmationNumberMask;
  protected readonly phoneMask = PhoneMasks.worldwide;
  protected readonly maxLength = MAX_COMMENTS_LENGTH;
  protected readonly categories = [
    { value: EXISTING, label: 'An existing reservation' },
    { value: 'MakingANewReservation', label: 'Making a new reservation' },
    { value: PAST, label: 'Past reservation' },
    { value: 'SuggestionsCompliments', label: 'Suggestions & compliments' },
    { value: 'SomethingElse', label: 'Something else' },
  ];

  /**
   * Raw values include disabled controls, which `form.value` would leave out. This has to stay
   * between `form` and `entered`, since fields are initialized in order and `entered` calls it at
   * once.
   */
  private readonly read = () => ({ ...this.form.getRawValue(), isValid: this.form.valid });
  protected readonly entered = toSignal(this.form.events.pipe(map(this.read)), { initialValue: this.read() });
  protected readonly needsCode = computed(() => !!this.recordLocator() || [EXISTING, PAST].includes(this.entered().category));

  ngOnInit() {
    const { category, recordLocator, unknownPnr, preferredContactMethod } = this.form.controls;
    if (this.recordLocator()) {
      // Disabled controls are skipped by validation but still sent, because `sendToGet` reads the
      // raw values. The handler in the other branch isn't attached here, as it would enable the
      // code field again.
      category.reset({ value: EXISTING, disabled: true });
      recordLocator.reset({ value: this.recordLocator(), disabled: true });
    } else {
      merge(category.valueChanges, unknownPnr.valueChanges)
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.askForCode());
    }
    preferredContactMethod.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.askForAddress());
    // `valueChanges` doesn't report the initial choice. Without this call, the form would accept
    // an empty phone number until the guest switched the kind of reply.
    this.askForAddress();
  }

  protected sendToGet() {
    if (this.messageInProgress()) return;
    if (this.form.invalid) return this.form.markAllAsTouched();
    const { name, category, recordLocator, textBody, phoneNumber, email } = this.form.getRawValue();
    this.messageInProgress.set(true);
    this.message.close();
    // The phone number is sent in one format however it was typed: "(201) 555-0123" goes out as
    // "+1 201 555 0123". `finalize` frees the button after success, failure or the form's removal;
    // after a removal, neither callback below runs.
    this.contact
      .guestGETContact({
        recordLocator: recordLocator.toUpperCase(),
        name,
        customer: { email, phoneNumber: maskitoTransform(withCallingCode(phoneNumber), PhoneMasks.international) },
        customerMessage: { category, textBody },
      })
      .pipe(
        finalize(() => this.messageInProgress.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          // Only the chosen kind of contact is filled in, so a phone number means that the guest
          // wants a text message. The constant was read before the reset below and isn't affected
          // by it.
          this.contact.sendContactEventToGoogleAnalytics(!!phoneNumber);
          const text = 'The message was sent successfully!';
          void this.notifications.showNotification(text, { type: NotificationType.Success, timeout: 5000 });
          this.form.reset();
          this.sendSuccess.emit();
        },
        error: () => {
          this.contact.sendContactEventToGoogleAnalytics(!!phoneNumber, true);
          this.message.tell('The message was not able to be sent, please try again.', { timeout: 5000 });
        },
      });
  }

  private askForCode() {
    const { category, recordLocator, unknownPnr } = this.form.controls;
    const isNeeded = [EXISTING, PAST].includes(category.value);
    // Setting validators doesn't check the field again; the reset or `enable` that follows does.
    // For a past reservation the code is required, until the guest ticks that it isn't known: then
    // the field is emptied and disabled, and no longer holds the form back.
    recordLocator.setValidators(isNeeded && !unknownPnr.value ? CODE_RULES : null);
    if (isNeeded && unknownPnr.value) recordLocator.reset({ value: '', disabled: true });
    else recordLocator.enable();
    // A code that is no longer needed isn't sent.
    if (!isNeeded) recordLocator.reset();
  }

  /** Requires either an email address or a phone number, depending on how the guest wants to be answered. */
  private askForAddress() {
    const { preferredContactMethod, phoneNumber, email } = this.form.controls;
    const isByText = preferredContactMethod.value === 'sms';
    // The validators have to be in place before the resets below, which run the validation again.
    phoneNumber.setValidators(isByText ? [Validators.required, phoneRule] : null);
    email.setValidators(isByText ? null : [Validators.required, CustomValidators.email]);
    // Clears both fields, so that a number or address typed for the other kind of reply isn't
    // sent. This doesn't touch the choice itself, so the handler can't set itself off again.
    phoneNumber.reset();
    email.reset();
  }
}
