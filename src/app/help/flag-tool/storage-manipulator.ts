/*
 * Edits one stored string, the id under `AppStorageKey.FeatureFlagId`, and hands the same string
 * to the flag service as `anonId`. When the component is created, `show` turns the stored string
 * into signals: either a custom id, or the flags that are on, the flags that are included and
 * their values. Each change to a flag goes the other way: the signals are updated first, then
 * `saveEnabledFeatureFlags` builds a new id from all of them. Applying a custom id empties the
 * lists of flags, and saving flags empties the active custom id, because the one stored string can
 * hold only one of the two.
 */
import { ChangeDetectionStrategy, Component, computed, DOCUMENT, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { FeatureDefinition } from '@growthbook/growthbook';
import { firstValueFrom, take } from 'rxjs';
import { FeatureFlagIdService } from '../../platform/flags/feature-flag-id-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { Modal } from '../../ui/modal/modal';
import type { FlagValues } from './flag-overrides';
import { featureFlagList, getFeatureFlagLabel, getFlagType, isCustomId, readOverrides, writeOverrides } from './flag-overrides';

/** Lets testers override feature flags by changing the id that the flag service gets from this installation. */
@Component({
  selector: 'shared-storage-manipulator',
  imports: [Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './storage-manipulator.html',
  styleUrl: './storage-manipulator.css',
})
export class StorageManipulator {
  private readonly flags = inject(FeatureFlagService);
  private readonly ids = inject(FeatureFlagIdService);
  private readonly storage = inject(StorageService);
  private readonly document = inject(DOCUMENT);

  private readonly flagDefinitions = signal<Readonly<Record<string, FeatureDefinition>>>({});
  private readonly enabledFeatureFlags = signal<readonly string[]>([]);
  private readonly includedFlags = signal<readonly string[]>([]);
  protected readonly flagValues = signal<FlagValues>({});
  protected readonly searchQuery = signal('');
  protected readonly customOverride = signal('');
  /** The current id, if it contains no flags. */
  protected readonly activeOverrideValue = signal('');

  protected readonly totalEnabledCount = computed(() => this.enabledFeatureFlags().length + this.includedFlags().length);
  protected readonly rows = computed(() => {
    // A blank query becomes an empty string, which every key and label includes, so the whole list
    // is shown. Any other query keeps its outer spaces.
    const searched = this.searchQuery().trim() && this.searchQuery().toLowerCase();
    return featureFlagList
      .map((key) => ({ key, label: getFeatureFlagLabel(key), type: getFlagType(this.flagDefinitions(), key) }))
      .filter(({ key, label }) => key.includes(searched) || label.toLowerCase().includes(searched));
  });

  constructor() {
    // Only the first set of definitions is used, so a later one can't replace values that the
    // tester has typed.
    this.flags
      .getFlags()
      .pipe(take(1), takeUntilDestroyed())
      .subscribe((definitions) => {
        this.flagDefinitions.set(definitions);
        this.flagValues.set(Object.fromEntries(featureFlagList.map((key) => [key, shownValue(definitions[key]?.defaultValue)])));
      });
    this.storage
      .getItem<string>(AppStorageKey.FeatureFlagId)
      .pipe(takeUntilDestroyed())
      .subscribe((stored) => this.show(stored ?? ''));
  }

  protected isOn(key: string) {
    return this.enabledFeatureFlags().includes(key);
  }

  protected isIncluded(key: string) {
    return this.includedFlags().includes(key);
  }

  protected toggleFeatureFlag(key: string, isOn: boolean) {
    this.enabledFeatureFlags.update((keys) => toggled(keys, key, isOn));
    void this.saveEnabledFeatureFlags();
  }

  protected toggleNonBooleanFlag(key: string) {
    // Whether the flag goes in or out depends on the list itself, unlike in `toggleFeatureFlag`,
    // where the caller gives the new state.
    this.includedFlags.update((keys) => toggled(keys, key, !keys.includes(key)));
    void this.saveEnabledFeatureFlags();
  }

  protected updateFlagValue(key: string, value: string) {
    this.flagValues.update((values) => ({ ...values, [key]: value }));
    // The value of a flag that isn't included stays in the signal only. It is passed on with the
    // next save.
    if (this.isIncluded(key)) void this.saveEnabledFeatureFlags();
  }

  protected toggleAllFeatureFlags() {
    // Comparing lengths is enough to see that all flags are on, because `toggled` never leaves a
    // key in the list twice. With two of three flags on, this turns on all three; with three of
    // three, none.
    this.enabledFeatureFlags.update((keys) => (keys.length === featureFlagList.length ? [] : featureFlagList));
    void this.saveEnabledFeatureFlags();
  }

  protected clearAllFeatureFlags() {
    this.forgetFlags();
    return this.resetToRandomId();
  }

  protected async applyCustomOverride() {
    const id = this.customOverride().trim();
    if (!id) return;
    this.forgetFlags();
    // Waits for the storage before anything else learns the id. If storing fails, the active id
    // and the flag service keep their old values, though the lists of flags are already empty.
    await firstValueFrom(this.storage.setItem(AppStorageKey.FeatureFlagId, id));
    this.activeOverrideValue.set(id);
    this.flags.addAttributes({ anonId: id });
    console.log('Custom override applied:', id);
  }

  protected clearCustomOverride() {
    this.customOverride.set('');
    this.activeOverrideValue.set('');
    void this.clearAllFeatureFlags();
  }

  protected reloadWindow() {
    this.document.location.reload();
  }

  private show(stored: string) {
    // A custom id holds no flags to read, so the lists and the default values stay as they are.
    if (stored && isCustomId(stored)) {
      this.activeOverrideValue.set(stored);
      this.customOverride.set(stored);
      return;
    }
    const { enabled, included, values } = readOverrides(stored, this.flagDefinitions());
    this.enabledFeatureFlags.set(enabled);
    this.includedFlags.set(included);
    // Stored values win over those already shown: defaults of a=1 and b=2 with a stored b=5 give
    // a=1 and b=5.
    this.flagValues.update((defaults) => ({ ...defaults, ...values }));
  }

  private async saveEnabledFeatureFlags() {
    const anonId = writeOverrides({ enabled: this.enabledFeatureFlags(), included: this.includedFlags() }, this.flagValues());
    this.activeOverrideValue.set('');
    // `firstValueFrom` subscribes at once, so storing has begun before the flag service gets the
    // id. Only the log message waits for it to finish.
    const stored = firstValueFrom(this.storage.setItem(AppStorageKey.FeatureFlagId, anonId));
    this.flags.addAttributes({ anonId });
    await stored;
    console.log('Feature flags updated with:', anonId);
  }

  private async resetToRandomId() {
    const anonId = await firstValueFrom(this.ids.saveId());
    this.flags.addAttributes({ anonId });
    console.log('Reset to random ID:', anonId);
  }

  private forgetFlags() {
    this.enabledFeatureFlags.set([]);
    this.includedFlags.set([]);
  }
}

/**
 * Removes the key before adding it, so turning on a flag twice doesn't duplicate it but moves it
 * to the end: a, b with a turned on gives b, a.
 */
const toggled = (keys: readonly string[], key: string, isOn: boolean) => [...keys.filter((each) => each !== key), ...(isOn ? [key] : [])];

/** Switches have no value to show. */
function shownValue(value: unknown): string | number {
  if (typeof value === 'string' || typeof value === 'number') return value;
  // The second check is for null, whose type is also "object". Booleans, null and undefined all
  // end up as an empty string.
  return typeof value === 'object' && value ? JSON.stringify(value, null, 2) : '';
}
