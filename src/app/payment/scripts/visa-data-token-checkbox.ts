/*
 * Renders a checkbox with an information button that carries a tooltip. The parent supplies the
 * checked state and hears of changes through an output, while both texts come from a service and
 * may arrive after the first rendering.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { CheckboxV2Component } from '../../ui/checkbox/checkbox-v2-component';
import { InformationCircle } from '../../ui/icons/information-circle';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { VisaDataTokenTextService } from './visa-data-token-text-service';

/** Asks whether the card network may use the payment's data. */
@Component({
  selector: 'shared-visa-data-token-checkbox',
  imports: [CheckboxV2Component, InformationCircle, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-checkbox-v2
      disableExtraContentClick
      [checkboxId]="id()"
      [labelText]="checkboxText()"
      [checked]="checked()"
      (isChecked)="checkedChange.emit({ id: id(), checked: $event })"
    >
      <button
        type="button"
        aria-label="About this choice"
        position="top"
        class="relative -my-1 ml-1 inline-grid size-6 place-items-center align-middle text-primary after:absolute after:-inset-2.5"
        [sharedTooltipV2]="tooltipText()"
      >
        <shared-information-circle class="size-[18px]" />
      </button>
    </shared-checkbox-v2>
  `,
})
export class VisaDataTokenCheckbox {
  private readonly texts = inject(VisaDataTokenTextService);

  /**
   * The transform lets a bare `checked` attribute count as true.
   */
  readonly checked = input(false, { transform: booleanAttribute });
  /**
   * Give each checkbox its own id if a page shows several, since they would otherwise share this
   * one.
   */
  readonly id = input('visa-data-token-checkbox');

  /**
   * Carries the id, so one handler can serve several checkboxes. Nothing here stores the new
   * state; the parent has to pass it back in.
   */
  readonly checkedChange = output<{ id: string; checked: boolean }>();

  /**
   * Empty until the service emits; the subscription ends with the component.
   */
  protected readonly checkboxText = toSignal(this.texts.checkboxText$, { initialValue: '' });
  protected readonly tooltipText = toSignal(this.texts.tooltipText$, { initialValue: '' });
}
