/*
 * Shows the help text for one kind of assistance in a modal. The kind comes from the dialog's data
 * or through the component's input, a lookup table turns it into the component that holds the
 * text, and the template renders that component inside the shared modal. The table's type covers
 * the whole enum, so a new kind doesn't compile without an entry.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { NgComponentOutlet } from '@angular/common';
import type { Type } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { AssistanceModal } from '../../../core/model/booking/ssr-codes';
import { Modal } from '../../../ui/modal/modal';
import { AirportAidInformation } from './airport-aid-information';
import { AnimalInformation } from './animal-information';
import { HearingInformation } from './hearing-information';
import { MobilityInformation } from './mobility-information';
import { OtherInformation } from './other-information';
import { OxygenInformation } from './oxygen-information';
import { VisionInformation } from './vision-information';

/** Null for a kind that needs no explanation. */
const CONTENTS: Readonly<Record<AssistanceModal, Type<unknown> | null>> = {
  [AssistanceModal.DEAF]: HearingInformation,
  [AssistanceModal.MOBILITY]: MobilityInformation,
  [AssistanceModal.BLIND]: VisionInformation,
  [AssistanceModal.AID]: AirportAidInformation,
  [AssistanceModal.NONENGLISHSPEAKER]: null,
  [AssistanceModal.OXYGEN]: OxygenInformation,
  [AssistanceModal.ANIMAL]: AnimalInformation,
  [AssistanceModal.OTHER]: OtherInformation,
};

/** Explains one kind of assistance: what the airline does and what the guest has to do. */
@Component({
  selector: 'shared-feature-special-assistance-modal',
  imports: [Modal, NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<shared-modal alignment="start" [title]="title()"><ng-container [ngComponentOutlet]="content()" /></shared-modal>`,
})
export class SpecialAssistanceModal {
  /**
   * Null when the component is used outside a dialog, where the kind has to come through the
   * input.
   */
  private readonly data = inject<{ assistanceModalToShow?: AssistanceModal } | null>(DIALOG_DATA, { optional: true });

  /**
   * The dialog's data is just the starting value, which a binding replaces.
   */
  readonly assistanceModalToShow = input(this.data?.assistanceModalToShow ?? null);

  /**
   * Undefined if there is no content, so a kind without an explanation gets no title either.
   */
  protected readonly title = computed(() => (this.content() && this.assistanceModalToShow()) ?? undefined);
  /**
   * Without a kind it falls back to the one whose entry is null, and the outlet then renders
   * nothing.
   */
  protected readonly content = computed(() => CONTENTS[this.assistanceModalToShow() ?? AssistanceModal.NONENGLISHSPEAKER]);
}
