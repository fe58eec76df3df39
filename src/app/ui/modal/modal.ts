import { DialogRef } from '@angular/cdk/dialog';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { LoadingButtons } from '../buttons/loading-buttons';
import type { PhoneLayout } from './base-modal';
import { BaseModal } from './base-modal';
import { TITLE_ID } from './dialog-service';

/** The usual dialog: icon, title, text, buttons and a small text below them. */
@Component({
  selector: 'shared-modal',
  imports: [BaseModal],
  providers: [LoadingButtons],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-base-modal
      [closeButton]="closeButton()"
      [disableClose]="disableClose() || isWorking()"
      [closeButtonMobileOnly]="closeButtonMobileOnly()"
      [closeButtonClasses]="closeButtonClasses()"
      [mobile]="mobileFullScreen()"
      [extraClasses]="extraClasses()"
      [containerClasses]="containerClasses()"
    >
      <div class="flex flex-col gap-4" [class]="alignment() === 'start' ? 'sm:flex-row' : ''">
        <ng-content select="[sharedModalIcon]" />
        <div class="group/text min-w-0 flex-1 text-pretty has-[li]:text-start" [class.text-start]="alignment() === 'start'">
          <h3 [id]="titleId" class="text-xl" [class]="titleClasses()">{{ title() }}</h3>
          <div><ng-content /></div>
          <div class="toasts-above mt-6 flex flex-col gap-2 empty:hidden sm:flex-row-reverse">
            <ng-content select="[sharedModalAction]" />
          </div>
          <ng-content select="[sharedModalHelper]" />
        </div>
      </div>
    </shared-base-modal>
  `,
})
export class Modal {
  readonly title = input<string>();
  readonly titleClass = input('');
  /** On screens of at least 640 px, "start" puts the icon beside the text. */
  readonly alignment = input<'center' | 'start'>('center');
  readonly closeButton = input(true, { transform: booleanAttribute });
  readonly disableClose = input(false, { transform: booleanAttribute });
  readonly closeButtonMobileOnly = input(false, { transform: booleanAttribute });
  readonly closeButtonClasses = input<readonly string[]>([]);
  readonly mobileFullScreen = input<PhoneLayout>('card');
  readonly extraClasses = input<readonly string[]>([]);
  readonly containerClasses = input<readonly string[]>([]);

  /** While a button is loading, the dialog can't be closed, because the traveller must see the outcome. */
  protected readonly isWorking = inject(LoadingButtons).isAnyLoading;

  /** Leaves room for the close button beside a long title. */
  protected readonly titleClasses = computed(() =>
    this.title() ? ['mb-2', this.alignment() === 'start' ? 'pe-5' : 'px-5 group-has-[li]/text:ps-0', this.titleClass()].join(' ') : '',
  );
  private readonly label = inject<DialogRef>(DialogRef).config.ariaLabelledBy;
  protected readonly titleId = this.label?.startsWith(TITLE_ID) ? this.label : TITLE_ID;
}
