import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { EquipmentType } from '../../../core/model/flights/equipment';

/** The start and height of a wing, relative to the height of the rows beside it. */
const places: Readonly<Partial<Record<string, { top: string; height: string }>>> = {
  [EquipmentType.E95]: { top: '-225px', height: '210%' },
  [EquipmentType.E90]: { top: '-170px', height: '210%' },
};

/** A wing with its engine. The right wing is a mirror image of the left one. */
@Component({
  selector: 'shared-left-wing, shared-right-wing',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 1158 971" [style]="place()">
      <path fill="#8fc0ff" d="M1092 330V52c0-12 8-20 18-20h28c10 0 18 8 18 20v278z" />
      <path fill="#1f74df" d="M1092 66V52c0-12 8-20 18-20h28c10 0 18 8 18 20v14z" />
      <path fill="#c1ddff" d="M1158 130v560L20 908c-12 2-20-4-20-16V752c0-10 5-17 14-22z" />
      <path fill="#dceaff" d="M1158 152v470L0 868V762z" />
      <path fill="none" stroke="#c1ddff" stroke-width="4" d="M1158 560 0 820M840 316l-24 320M420 540l-20 190" />
    </svg>
  `,
  styleUrl: './wing.css',
})
export class Wing {
  readonly equipment = input<string | null>();

  protected readonly place = computed(() => places[this.equipment() ?? ''] ?? { top: '-180px', height: '220%' });
}
