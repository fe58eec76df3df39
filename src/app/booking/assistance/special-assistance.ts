import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef, OnDestroy, OnInit } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { filter, map } from 'rxjs';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { AssistanceModal } from '../../core/model/booking/ssr-codes';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { StoreService } from '../../core/state/store-service';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { Textarea } from '../../ui/form-field/textarea';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { QuestionMarkCircleIcon } from '../../ui/icons/question-mark-circle-icon';
import { DialogService } from '../../ui/modal/dialog-service';
import { codesIn, getUnavailable, routeOf, titlesOf } from './assistance-changes';
import type { AssistanceOption, AssistanceSubSelection, Ticked } from './assistance-options';
import { ASSISTANCE_OPTIONS, assistanceRequested, branchOf, codesOf, lacksChoice, TRAVEL_AGENT_OPTIONS } from './assistance-options';
import { SpecialAssistanceModal } from './information/special-assistance-modal';
import { SpecialAssistanceService } from './special-assistance-service';

const OTHER: string = SsrCode.OtherMedicalDisability;

/** Lets one guest request assistance. Every change goes to `SpecialAssistanceService` at once. */
@Component({
  selector: 'shared-feature-special-assistance',
  imports: [CheckboxInput, ChevronIcon, FieldLabel, FormField, NgTemplateOutlet, QuestionMarkCircleIcon, ReactiveFormsModule, Textarea],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './special-assistance.html',
})
export class SpecialAssistanceComponent implements OnInit, OnDestroy {
  protected readonly assistance = inject(SpecialAssistanceService);
  private readonly dialogs = inject(DialogService);
  private readonly injector = inject(Injector);

  readonly parentForm = input.required<FormGroup>();
  readonly passengerKey = input('');
  /** Without it, the panel is always open. */
  readonly showDropdown = input(true, { transform: booleanAttribute });

  private readonly note = viewChild<ElementRef<HTMLElement>>('note');

  private readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$);
  private readonly journeys = toSignal(inject(StoreService).bookingNullable$.pipe(map((booking) => booking?.journeys ?? [])), {
    initialValue: [],
  });
  protected readonly specialAssistanceOptions = computed(() => (this.isTravelPro() ? TRAVEL_AGENT_OPTIONS : ASSISTANCE_OPTIONS));
  protected readonly otherDisabilityForm = new FormGroup({
    otherDisability: new FormControl('', { nonNullable: true, validators: Validators.maxLength(128) }),
  });
  protected readonly noteControl = this.otherDisabilityForm.controls.otherDisability;
  protected readonly noteLength = toSignal(this.noteControl.valueChanges.pipe(map(({ length }) => length)), { initialValue: 0 });
  private readonly noteEvents = toSignal(this.noteControl.events);
  protected readonly isNoteMissing = computed(() => {
    this.noteEvents();
    return this.noteControl.touched && this.noteControl.invalid;
  });

  private readonly currentSsrs = computed(() => this.assistance.ssrsToSave()[this.passengerKey()] ?? []);
  private readonly mobility = computed(() => this.assistance.mobilitySsrPax()[this.passengerKey()]);
  /** The ticked boxes that have no service of their own. They are cleared when another person takes the guest's place. */
  private readonly opened = linkedSignal<boolean, ReadonlySet<string>>({
    source: () => this.mobility() !== undefined,
    computation: (isAsking, previous) => (isAsking && previous ? previous.value : new Set()),
  });
  private readonly ticked = computed<Ticked>(() => ({
    codes: new Set(this.currentSsrs().map(({ ssrCode }) => ssrCode)),
    opened: this.opened(),
  }));
  private readonly wantsOther = computed(() => this.ticked().codes.has(OTHER));

  protected readonly requested = computed(() => titlesOf(codesIn(this.currentSsrs())));
  protected readonly unavailable = computed(() =>
    getUnavailable(this.currentSsrs(), this.assistance.lostRequests()[this.passengerKey()] ?? [], this.journeys()),
  );

  private readonly isToggled = signal(false);
  protected readonly isMobilityMissing = computed(() => this.mobility() === false);
  /** Stays open while it contains an error. */
  protected readonly showSpecialAssistance = computed(
    () => !this.showDropdown() || this.isToggled() || this.isMobilityMissing() || this.isNoteMissing(),
  );

  constructor() {
    effect(() => {
      const isWanted = this.wantsOther();
      untracked(() => this.followNote(isWanted));
    });
    // Only what the traveller types, because a booked note can be a different one for each flight.
    this.noteControl.valueChanges
      .pipe(
        filter(() => this.noteControl.dirty),
        takeUntilDestroyed(),
      )
      .subscribe((note) => {
        const ssrKeys = this.currentSsrs().flatMap(({ ssrCode, ssrKey }) => (ssrCode === OTHER ? ssrKey : []));
        if (ssrKeys.length) this.assistance.updateOtherDisabilityNote(this.passengerKey(), ssrKeys, note);
      });
  }

  ngOnInit() {
    this.parentForm().setControl(`ssr${this.passengerKey()}`, this.otherDisabilityForm, { emitEvent: false });
  }

  ngOnDestroy() {
    const name = `ssr${this.passengerKey()}`;
    if (this.parentForm().get([name]) === this.otherDisabilityForm) this.parentForm().removeControl(name, { emitEvent: false });
  }

  protected toggle() {
    this.isToggled.set(!this.showSpecialAssistance());
  }

  protected readonly isRequested = (option: AssistanceOption) => assistanceRequested(option, this.ticked());

  /** Whether the guest still has to answer what is asked below this box. Shown once the traveller wants to continue. */
  protected readonly isUnanswered = (option: AssistanceOption) => this.isMobilityMissing() && lacksChoice(option, this.ticked());

  protected readonly asksForNote = ({ value }: AssistanceOption) => value === SsrCode.OtherMedicalDisability;

  /** Why the box can't be ticked, or which flights it applies to. */
  protected limitOf(option: AssistanceOption): { isClosed: boolean; text: string } | null {
    const reached = new Set(codesOf(option).flatMap((code) => this.requestsFor(code).map(({ journeyKey }) => journeyKey)));
    if (!reached.size) return { isClosed: !this.isRequested(option), text: 'Not available online for this flight.' };
    if (!option.value || reached.size >= this.assistance.editableJourneys().length) return null;
    const flights = this.journeys().filter(({ journeyKey }) => reached.has(journeyKey));
    return { isClosed: false, text: `Available online for ${flights.map(routeOf).join(', ')} only.` };
  }

  protected change(option: AssistanceOption, isTicked: boolean, category?: AssistanceSubSelection) {
    const key = this.passengerKey();
    this.holdOpen();
    if (isTicked) {
      const others = category?.options.filter((other) => other !== option && this.isRequested(other)) ?? [];
      others.forEach((other) => this.drop(other));
      if (option.value) this.assistance.addSpecialAssistanceSsr(key, this.requestsFor(option.value));
      // Comes before the box opens, because `opened` is cleared for guests who don't need help getting around.
      if (option.subSelections || category) this.assistance.setMobilitySsr(key, true);
      if (option.subSelections) this.opened.update((opened) => new Set([...opened, option.label]));
      if (this.asksForNote(option)) afterNextRender(() => this.note()?.nativeElement.focus(), { injector: this.injector });
    } else {
      this.drop(option);
      if (option.subSelections && !category) this.assistance.setMobilitySsr(key, false);
    }
    const isLacking = this.specialAssistanceOptions()
      .flatMap(branchOf)
      .some((each) => lacksChoice(each, this.ticked()));
    this.assistance.setIncompleteSelection(key, isLacking);
    // Tells the page's form about the change, as any other field would.
    this.otherDisabilityForm.markAsDirty();
    this.otherDisabilityForm.updateValueAndValidity();
  }

  protected openModal(assistanceModalToShow: AssistanceModal) {
    const title = `special_assistance_modal_${assistanceModalToShow}`;
    this.dialogs.open(SpecialAssistanceModal, { title, data: { assistanceModalToShow } });
  }

  /** Keeps a box ticked when the last choice below it is unticked; only pressing the box itself closes it. */
  private holdOpen() {
    const open = this.specialAssistanceOptions()
      .flatMap(branchOf)
      .filter((option) => option.subSelections && this.isRequested(option));
    this.opened.update((opened) => new Set([...opened, ...open.map(({ label }) => label)]));
  }

  private requestsFor(code: string) {
    return this.assistance.getRequests(this.passengerKey(), code);
  }

  private drop(option: AssistanceOption) {
    const labels = branchOf(option).map(({ label }) => label);
    this.opened.update((opened) => new Set([...opened].filter((label) => !labels.includes(label))));
    this.assistance.removeSpecialAssistanceSsr(
      this.passengerKey(),
      codesOf(option).map((ssrCode) => ({ ssrCode })),
    );
  }

  /** Fills the field with the booked note. From then on the field's own value counts. */
  private followNote(isWanted: boolean) {
    const control = this.noteControl;
    if (isWanted) {
      control.addValidators(Validators.required);
      const note = this.currentSsrs().find(({ ssrCode }) => ssrCode === OTHER)?.note;
      control.setValue(control.value || (note ?? ''));
    } else {
      control.removeValidators(Validators.required);
      control.reset();
    }
  }
}
