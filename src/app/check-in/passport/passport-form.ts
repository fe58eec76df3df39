/*
 * Shows a guest's passport in a form, fills it from a camera scan or the stored document, and
 * hands the values to the parent for saving. The inputs lead through computed signals to a form
 * group, and the linked signals for the lock, the open fields and the mismatch start afresh when
 * their sources change. A scan writes into the existing group and then sets those signals by hand,
 * because Angular's form values aren't signals. On sending, the values go out together with the
 * lock, which tells whether they are still as they were scanned or verified.
 */
import type { ElementRef, Signal } from '@angular/core';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { isMemberOfBooking } from '../../core/model/booking/booking-predicates';
import { coveredNumber, isCoveredNumber } from '../../core/model/booking/covered-number';
import { FeatureFlag } from '../../core/model/feature-flag';
import { date } from '../../core/model/forms/date-rules';
import { fieldRule, notBlank } from '../../core/model/forms/field-rule';
import { isDayOver } from '../../core/model/time/airline-now';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { Camera } from '../../ui/icons/camera';
import { ExclamationCircle } from '../../ui/icons/exclamation-circle';
import { IdentificationIcon } from '../../ui/icons/identification-icon';
import { PencilSquareMini } from '../../ui/icons/pencil-square-mini';
import { dateTextMask } from '../../ui/masks/date-text-mask';
import { onceReleased } from '../../ui/once-released';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { TrackClick } from '../../ui/track-click/track-click';
import { Callout } from '../../widgets/callout/callout';
import { normalizeCountryCode } from '../passport-scanner/normalize-country-code';
import type { ScannedPassport } from '../passport-scanner/passport-scan-service';
import { PassportScanService } from '../passport-scanner/passport-scan-service';
import { PassportScannerService } from '../passport-scanner/passport-scanner-service';
import type { CountryOption } from '../travel-info/country-options';
import { CountrySelect } from '../travel-info/country-select';
import type { PassportInfo } from '../travel-info/international-hub-service';
import { isInvalid } from '../travel-info/is-invalid';
import type { AfterSave } from '../travel-info/travel-step';
import { TravelStepButtons } from '../travel-info/travel-step-buttons';
import { isOtherBirthday, isOtherName, mismatchText } from './passport-checks';
import type { PassportValues } from './passport-writes';
import { changedFields, PASSPORT_FIELDS, passportValues, typedNumber } from './passport-writes';

export interface SavedPassport {
  /**
   * The number in here is the whole one, even if the form showed it covered.
   */
  values: PassportValues;
  /** The values come from a scan or a verified passport, and the guest hasn't typed over them. */
  isLocked: boolean;
  then: AfterSave;
}

/** Asks for a guest's passport, either scanned with the camera or typed. */
@Component({
  selector: 'shared-passport-form',
  imports: [
    ButtonsSecondary,
    Callout,
    Camera,
    CountrySelect,
    ExclamationCircle,
    FieldLabel,
    FormField,
    IdentificationIcon,
    MaskitoDirective,
    PencilSquareMini,
    ReactiveFormsModule,
    Select,
    SelectOption,
    TextInput,
    TrackClick,
    TravelStepButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './passport-form.html',
})
export class PassportForm {
  private readonly scans = inject(PassportScanService);
  private readonly scanner = inject(PassportScannerService);
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly store = inject(StoreService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  readonly passportInfo = input.required<PassportInfo>();
  readonly countries = input.required<readonly CountryOption[]>();
  readonly busy = input<AfterSave | null>(null);

  readonly save = output<SavedPassport>();

  private readonly givenNames = viewChild.required<ElementRef<HTMLElement>>('givenNames');
  private readonly expirationDate = viewChild.required<ElementRef<HTMLElement>>('expirationDate');

  protected readonly hasKeyboards = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HtmlInputTypes);
  protected readonly dateMask = dateTextMask;
  /**
   * Both rules for the number, rightLength and typedWhole, report the error minlength, so this one
   * text serves them both.
   */
  protected readonly numberTexts = { minlength: 'Passport number should be 8-9 characters' };
  protected readonly expiryTexts = { expired: 'This passport isn’t valid on the day of your flight. Please use another one.' };
  protected readonly formLabel = computed(() => {
    const { first, last } = this.passportInfo().paxName;
    return `${first} ${last} passport`;
  });

  private readonly stored = computed(() => passportValues(this.passportInfo().passport));
  /** The stored passport isn't valid on the day of the flight, so the guest enters another one. */
  private readonly isOver = computed(() => isDayOver(this.stored().expirationDate, this.passportInfo().departure));
  /** The stored number as the form shows it. Another passport has another number. */
  private readonly shownNumber = computed(() => {
    const { number } = this.stored();
    if (this.isOver()) return '';
    // Whoever isn't a member of the booking sees '••••••678' for 512345678. sendOff puts the whole
    // number back.
    const isTheirs = isMemberOfBooking(this.store.bookingSubject.value, this.store.customerNumberSubject.value);
    return isTheirs ? number : coveredNumber(number);
  });
  /**
   * A change of passportInfo builds a new group, which discards what was typed into the old one.
   * Until then the same group is returned, so its controls can be changed in place.
   */
  protected readonly form = computed(() => formOf({ ...this.stored(), number: this.shownNumber() }, this.passportInfo().departure));
  protected readonly invalid = isInvalid(this.form);
  /** The fields are read-only, because their values come from a scan or a verified passport. */
  protected readonly formLocked = linkedSignal(() => this.passportInfo().verified && !this.isOver());
  /** The fields that neither the scan nor the verified passport could fill stay editable. */
  private readonly openFields = linkedSignal(() => gapsOf(this.form()));
  /**
   * Typing doesn't trigger this signal, as it depends on the group and not on the text in it.
   * validateAgainstBooking therefore sets it anew.
   */
  private readonly found = linkedSignal(() => this.findMismatch());
  protected readonly mismatch = onceReleased(this.found);

  /** Undefined until the device has answered. */
  protected readonly canScan = signal<boolean | undefined>(undefined);
  /**
   * The values of the last scan, kept until trackScanEdit has reported on them. Undefined means
   * that there is nothing to report.
   */
  private scannedValues?: PassportValues;

  constructor() {
    void this.askForCamera().then((canScan) => this.canScan.set(canScan));
  }

  /**
   * After a scan without a country of birth, for example, the other fields are locked and
   * birthCountry can still be chosen.
   */
  protected isReadonly(field: keyof PassportValues) {
    return this.formLocked() && !this.openFields().has(field);
  }

  protected validateAgainstBooking() {
    this.found.set(this.findMismatch());
  }

  protected openScanner() {
    this.scanner
      .openPassportScanner()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ data, manualEntry }) => {
        // Data from a scan takes precedence over the wish to type. If the scanner closes with
        // neither, the form stays as it is.
        if (data) this.fillIn(data);
        else if (manualEntry) this.focusOn(this.givenNames);
      });
  }

  protected editInformation() {
    // From here on the passport is sent with isLocked false, even if the guest changes nothing
    // after all.
    this.formLocked.set(false);
  }

  protected sendOff(then: AfterSave) {
    // A second press while a save is under way must not emit again.
    if (this.form().invalid || this.busy()) return;
    this.trackScanEdit();
    const values = this.form().getRawValue();
    // An untouched number may be the covered one, which must not be saved, so the stored number
    // takes its place. With '••••••678' still in the field, 512345678 is sent. An expired passport
    // shows an empty number, but the form is then invalid and doesn't get this far.
    const number = values.number === this.shownNumber() ? this.stored().number : values.number;
    this.save.emit({ values: { ...values, number }, isLocked: this.formLocked(), then });
  }

  private async askForCamera() {
    // Awaiting both answers inside the try lets a rejection end up in the catch. Returned without
    // await, the second promise would reject past it. The camera is looked for only if scanning is
    // supported.
    try {
      return (await this.scans.supported()) && (await this.scans.hasCamera());
    } catch {
      return false;
    }
  }

  private fillIn(scanned: ScannedPassport) {
    const form = this.form();
    // Overwrites the whole form, so nothing of an earlier passport remains beside the new one. The
    // validators run at once, and the errors read below belong to the scanned values.
    form.setValue({
      givenNames: scanned.givenNames ?? '',
      surname: scanned.surname ?? '',
      gender: scanned.gender ?? '',
      dateOfBirth: scanned.dateOfBirth ?? '',
      nationality: this.countryOf(scanned.nationality),
      birthCountry: this.countryOf(scanned.birthCountry),
      number: scanned.number ?? '',
      expirationDate: scanned.expirationDate ?? '',
      issuedBy: this.countryOf(scanned.issuedBy),
    });
    // Taken before the number of an expired passport is cleared, so that the number typed in its
    // place counts as a change in the report.
    this.scannedValues = form.getRawValue();
    // If the passport isn't valid on the day of the flight, the guest types another one, which must not count as scanned.
    const isOver = form.controls.expirationDate.hasError('expired');
    // Must come before gapsOf, which then finds the empty number invalid and includes it in the
    // open fields.
    if (isOver) form.controls.number.setValue('');
    const gaps = gapsOf(form);
    // Marks the empty fields as touched, so that the traveller sees at once what is still missing.
    gaps.forEach((field) => form.controls[field].markAsTouched());
    this.openFields.set(gaps);
    // A valid scan also locks a form that the guest had unlocked or that an expired scan had left
    // open.
    this.formLocked.set(!isOver);
    // On a phone, the message about it is below the visible part of the page.
    if (isOver) this.focusOn(this.expirationDate);
    // The group is still the same one, so the mismatch wouldn't be looked for again by itself.
    this.validateAgainstBooking();
  }

  private focusOn(field: Signal<ElementRef<HTMLElement>>) {
    // Waits for the view to show the new state before it moves the focus. The injector is passed
    // along because this runs in event handlers, outside an injection context.
    afterNextRender(() => field().nativeElement.focus(), { injector: this.injector });
  }

  /** Leaves a country that can't be chosen here for the guest to fill in. */
  private countryOf(scanned: string | undefined) {
    const code = normalizeCountryCode(scanned) ?? '';
    // While the list of countries is empty, there is nothing to compare with and the code is kept.
    // Otherwise a code that isn't in the list becomes an empty field, which the guest has to fill.
    return !this.countries().length || this.countries().some(({ countryCode }) => countryCode === code) ? code : '';
  }

  /**
   * Empty names and incomplete dates don't count as different, so a blank form gives no warning. A
   * passport for 'HANA MARIA' fits a booking for 'Hana', since further given names are allowed.
   */
  private findMismatch() {
    const { paxName, dateOfBirth } = this.passportInfo();
    const values = this.form().getRawValue();
    return mismatchText({
      name: isOtherName(values.givenNames, values.surname, paxName),
      birthday: isOtherBirthday(values.dateOfBirth, dateOfBirth),
    });
  }

  /** Reports once per scan which fields the guest had to correct, never their values. */
  private trackScanEdit() {
    if (!this.scannedValues) return;
    const changed = changedFields(this.scannedValues, this.form().getRawValue());
    this.analytics.pushTag({ event: 'passport_scan_edit', event_detail: `changed_fields:${changed.join(',') || 'none'}` });
    // If the save is refused and the guest sends the form again, the same scan isn't reported
    // twice.
    this.scannedValues = undefined;
  }
}

/**
 * The condition describes the failure, not the valid case. Measuring what typedNumber returns lets
 * '598765432 ' pass in spite of its trailing space.
 */
const rightLength = fieldRule('minlength', (number) => ![8, 9].includes(typedNumber(number).length));

type PassportControls = { [Field in keyof PassportValues]: FormControl<string> };

function formOf(values: PassportValues, departure: string | undefined) {
  // The covered characters are no passport number, unless the guest leaves them all as they are.
  const typedWhole = fieldRule('minlength', (number) => isCoveredNumber(number) && number !== values.number);
  // Thanks to nonNullable, the values are plain strings, and a reset returns to the starting value
  // instead of null.
  const control = (value: string, ...rules: ValidatorFn[]) =>
    new FormControl(value, { nonNullable: true, validators: [Validators.required, notBlank, ...rules] });
  // Built ahead of the group because its validators run on creation, and their result is needed
  // right away.
  const expirationDate = control(
    values.expirationDate,
    date,
    fieldRule('expired', (day) => isDayOver(day, departure)),
  );
  // Without its message, nobody would see why a stored passport can't be saved.
  if (expirationDate.hasError('expired')) expirationDate.markAsTouched();
  return new FormGroup<PassportControls>({
    givenNames: control(values.givenNames),
    surname: control(values.surname),
    gender: control(values.gender),
    dateOfBirth: control(values.dateOfBirth, date),
    nationality: control(values.nationality),
    birthCountry: control(values.birthCountry),
    number: control(values.number, rightLength, typedWhole),
    expirationDate,
    issuedBy: control(values.issuedBy),
  });
}

/**
 * Invalid fields count as gaps too, not just empty ones. A scanned number with seven characters
 * would otherwise be locked, and the guest could neither correct nor save it.
 */
const gapsOf = (form: FormGroup<PassportControls>): ReadonlySet<keyof PassportValues> =>
  new Set(PASSPORT_FIELDS.filter((field) => form.controls[field].invalid));
