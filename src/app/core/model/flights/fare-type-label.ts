import { BundleCode, BUNDLES, byBundleCode, ProductClass } from '../booking/bundles';

type FareLabels = Record<'nameOnly' | 'bundleSuffix' | 'farePrefixBundleSuffix', string | null> & { className: string };
export type FareLabelMode = keyof FareLabels | 'baseOrFlex';

const bundle = (name: string): FareLabels => ({
  nameOnly: name,
  bundleSuffix: `${name} Bundle`,
  farePrefixBundleSuffix: `Fare, ${name} Bundle`,
  className: name.toLowerCase(),
});

const LABELS: Readonly<Partial<Record<string, FareLabels>>> = {
  ...byBundleCode(({ name }) => bundle(name)),
  ...Object.fromEntries(Object.values(BUNDLES).map(({ productClass, name }) => [productClass, bundle(name)])),
  // The fare to which bundles are added, sold without one.
  [ProductClass.G]: { nameOnly: 'Flex', bundleSuffix: 'Flex Fare', farePrefixBundleSuffix: 'Flex Fare', className: 'qira' },
  // A Qira fare sold by a travel agency, without the bundle.
  OTA_QIRA: { nameOnly: 'Qira', bundleSuffix: null, farePrefixBundleSuffix: 'Fare', className: '' },
  [BundleCode.NO]: { nameOnly: 'No Flex', bundleSuffix: 'No Flex Fare', farePrefixBundleSuffix: 'No Flex Fare', className: '' },
  [BundleCode.GROUP]: { nameOnly: 'Group', bundleSuffix: null, farePrefixBundleSuffix: null, className: '' },
  [ProductClass.FG]: {
    nameOnly: 'Fed Gov',
    bundleSuffix: 'Fed Gov Fare',
    farePrefixBundleSuffix: 'Fed Gov Fare',
    className: 'federal government',
  },
};

/** The name of a bundle or product class in the given form; null if it has none. */
export function getFareTypeLabel(code: string | null | undefined, mode: FareLabelMode = 'nameOnly'): string | null {
  if (mode === 'baseOrFlex') return code === BundleCode.NO ? 'No Flex Fare' : 'Base Fare';
  const labels = LABELS[code ?? ''];
  if (!labels) return mode === 'className' ? '' : null;
  return mode in labels ? labels[mode] : labels.nameOnly;
}
