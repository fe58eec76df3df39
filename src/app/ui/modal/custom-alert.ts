import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, ErrorHandler, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { finalize } from 'rxjs';
import { ButtonsLoading } from '../buttons/buttons-loading';
import { ButtonsPrimary } from '../buttons/buttons-primary';
import type { AlertButton } from './alert-button';
import { AlertButtonRole } from './alert-button';
import { holdBackButton } from './hold-back-button';

/** The content of an alert: a message and up to three buttons, whose actions may take some time. */
@Component({
  selector: 'app-custom-alert',
  imports: [ButtonsLoading, ButtonsPrimary],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles must also reach the modal around this component.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'flex flex-col' },
  template: `
    <div class="flex flex-col items-center gap-2 overflow-y-auto p-6 text-center text-balance">
      @if (iconPath()) {
        <img class="size-20" [src]="iconPath()" alt="" />
      }
      @if (header()) {
        <h2 class="text-xl">{{ header() }}</h2>
      }
      @if (subheader()) {
        <p class="text-muted">{{ subheader() }}</p>
      }
      @if (message()) {
        <div [innerHTML]="message()"></div>
      }
    </div>
    <div class="toasts-above flex flex-wrap gap-2 px-6 pb-6">
      @for (button of shownButtons(); track button.role) {
        <button
          type="button"
          sharedButtonsPrimary
          [id]="'ti-alert-' + button.role + '-button'"
          [class]="'alert-' + button.role + '-button ' + (button.cssClass ?? '')"
          [danger]="button.role === 'delete'"
          [sharedButtonsLoading]="running().includes(button.role)"
          (click)="press(button)"
        >
          {{ button.text }}
        </button>
      }
    </div>
  `,
  styleUrl: './custom-alert.css',
})
export class CustomAlert implements OnInit {
  private readonly ownModal = inject(IonModalToken);
  private readonly errorHandler = inject(ErrorHandler);

  readonly iconPath = input('');
  readonly header = input('');
  readonly subheader = input('');
  readonly message = input('');
  readonly buttons = input.required<readonly AlertButton[]>();
  readonly backdropDismiss = input(true);

  protected readonly running = signal<readonly AlertButtonRole[]>([]);
  protected readonly shownButtons = computed(() =>
    [AlertButtonRole.Cancel, AlertButtonRole.Confirm, AlertButtonRole.Delete].flatMap(
      (role) => this.buttons().find((button) => button.role === role) ?? [],
    ),
  );

  constructor() {
    holdBackButton(() => !this.backdropDismiss());
  }

  ngOnInit() {
    const nameless = this.buttons().find((button) => !button.role);
    if (nameless) throw new Error(`The 'role' property is required for button '${nameless.text}'`);
  }

  protected press({ role, callback }: AlertButton) {
    // The traveller may press again before the button shows that it is loading.
    if (this.running().includes(role)) return;
    const work = callback?.();
    if (!work) return void this.ownModal.dismiss();
    this.running.update((roles) => [...roles, role]);
    // The action continues even if the alert is closed in the meantime.
    // eslint-disable-next-line rxjs-angular-x/prefer-takeuntil
    work.pipe(finalize(() => this.running.update((roles) => roles.filter((each) => each !== role)))).subscribe({
      complete: () => void this.ownModal.dismiss(),
      error: (error: unknown) => {
        this.errorHandler.handleError(error);
        // After a failed confirmation, the page shows the error. The other two actions can be tried again here.
        if (role === AlertButtonRole.Confirm) void this.ownModal.dismiss();
      },
    });
  }
}
