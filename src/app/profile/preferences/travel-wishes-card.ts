import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormBuilder, ReactiveFormsModule } from '@angular/forms';
import { OwnProfileService } from '../../core/account/own-profile-service';
import { PRIVACY_POLICY_URL } from '../../core/config/config-tokens';
import type { Profile } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { filterStations, sortStations } from '../../core/stations/station-helper';
import { BrowserService } from '../../platform/browser/browser-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { savesOneByOne } from '../../ui/saving';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { SelectSearch } from '../../ui/select/select-search';
import { TrackClick } from '../../ui/track-click/track-click';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { isReadyToSave, stillHolds } from '../form-state';
import { privacyTags } from './privacy-tags';

/** The home airport and kind of seat that each new booking starts with. */
@Component({
  selector: 'app-travel-wishes-card',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    FieldLabel,
    FormField,
    Hyperlink,
    ProfileCard,
    ReactiveFormsModule,
    Select,
    SelectOption,
    SelectSearch,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './travel-wishes-card.html',
})
export class TravelWishesCard {
  private readonly ownProfile = inject(OwnProfileService);
  private readonly browser = inject(BrowserService);
  private readonly privacyPolicy = inject(PRIVACY_POLICY_URL);
  private readonly resources = toSignal(inject(StoreService).primaryResources$);

  readonly profile = input.required<Profile>();

  private readonly airports = viewChild.required<Select>('airports');

  protected readonly form = inject(FormBuilder).group({ preferredOrigin: null as string | null, seat: null as string | null });
  protected readonly isReady = isReadyToSave(this.form);
  protected readonly saving = savesOneByOne();
  private readonly value = toSignal(this.form.valueChanges, { initialValue: this.form.value });

  /** Filtered by the app's station rules instead of the list's own search. */
  protected readonly stations = computed(() => {
    const typed = this.airports().searchTerm();
    const all = this.resources()?.stations.values ?? [];
    return sortStations(
      all.filter((station) => filterStations(typed, station)),
      typed,
    );
  });
  protected readonly chosen = computed(() =>
    this.resources()?.stations.values.find(({ stationCode }) => stationCode === this.value().preferredOrigin),
  );

  constructor() {
    effect(() => {
      const profile = this.profile();
      untracked(() => this.form.dirty || this.fill(profile));
    });
  }

  protected save() {
    if (!this.isReady()) return;
    const sent = this.form.getRawValue();
    const save$ = this.ownProfile.change(() => ({ preferredOrigin: sent.preferredOrigin ?? '', seat: sent.seat }));
    this.saving.run(save$, { saved: 'Travel Preferences Saved!', done: (profile) => stillHolds(this.form, sent) && this.fill(profile) });
  }

  protected viewPrivacyPolicy() {
    void this.browser.openPage(this.privacyPolicy, privacyTags);
  }

  private fill({ preferredOrigin, seat }: Profile) {
    this.form.reset({ preferredOrigin: preferredOrigin || null, seat: seat || null });
  }
}
