/*
 * Shows the rules for a new password as a checklist that follows the password input as it changes.
 * Each change reruns checkPasswordStrength, and its result decides for the length rule and the
 * four character groups whether the shared rule template draws a check mark or a dot. The
 * component only displays: it emits nothing and does not itself count whether three groups are
 * met.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { checkPasswordStrength } from '../../core/model/forms/account-rules';
import { CheckCircleIcon } from '../../ui/icons/check-circle-icon';

/** The requirements for a new password, and which of them are already met. */
@Component({
  selector: 'app-password-requirements',
  imports: [CheckCircleIcon, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', 'aria-label': 'Password requirements', class: 'block rounded-xl bg-tint p-3 text-sm' },
  template: `
    <p>Your password must contain:</p>
    <ng-container
      [ngTemplateOutlet]="rule"
      [ngTemplateOutletContext]="{ label: 'At least 8 characters', isMet: status().meetsMinLength }"
    />
    <p class="mt-2">At least 3 of the following:</p>
    <ul>
      @for (group of charGroupRules; track group.key) {
        <li>
          <ng-container
            [ngTemplateOutlet]="rule"
            [ngTemplateOutletContext]="{ label: group.label, isMet: status().charGroups[group.key] }"
          />
        </li>
      }
    </ul>
    <ng-template #rule let-label="label" let-isMet="isMet">
      <div class="mt-1 flex items-center gap-2" [class.text-success]="isMet">
        <span class="flex size-5 items-center justify-center">
          @if (isMet) {
            <shared-check-circle-icon variant="mini" role="img" aria-label="Met" />
          } @else {
            <span class="size-1.5 rounded-full bg-muted"></span>
          }
        </span>
        {{ label }}
      </div>
    </ng-template>
  `,
})
export class PasswordRequirements {
  readonly password = input.required<string>();
  /**
   * A computed value, so the template's five reads of it share one check per password.
   */
  protected readonly status = computed(() => checkPasswordStrength(this.password()));
  /**
   * Each key must also be a key of charGroups in the strength result, because the template looks
   * it up there. "as const" keeps the keys as literal types, so the compiler can check that
   * lookup.
   */
  protected readonly charGroupRules = [
    { key: 'lowercase', label: 'Lower case letters (a-z)' },
    { key: 'uppercase', label: 'Upper case letters (A-Z)' },
    { key: 'numbers', label: 'Numbers (0-9)' },
    { key: 'special', label: 'Special characters (e.g. !@#$%^&*)' },
  ] as const;
}
