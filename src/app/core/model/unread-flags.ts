import { FeatureFlag } from './feature-flag';

/** Flags that the flag service has but this app doesn't use. `FeatureFlagService` can't read them until they are removed from this list. */
export const UNREAD_FLAGS = [
  FeatureFlag.AdjustableItemsPerPage,
  FeatureFlag.AdvancedFlightSearch,
  FeatureFlag.BookingNavLinks,
  FeatureFlag.BundleOptimization,
  FeatureFlag.CheckoutBrandMoment,
  FeatureFlag.DesktopSearchCtaCopySymbol,
  FeatureFlag.DynamicRouteMap,
  FeatureFlag.GETContactForm,
  FeatureFlag.InfantBoardingPass,
  FeatureFlag.InternationalAdditionalDocuments,
  FeatureFlag.MarketingFlightSearchMedia,
  FeatureFlag.OneWayPricingUpgrade,
  FeatureFlag.PaymentRedesignBreakdown,
  FeatureFlag.PaymentRedesignPayment,
  FeatureFlag.PaymentRedesignSummary,
  FeatureFlag.PrefillRecentSearch,
  FeatureFlag.TravelProFlightSearch,
  FeatureFlag.ChildPaxBug,
  FeatureFlag.UnitTestFlagDontDelete,
] as const;

export type ReadFlag = Exclude<FeatureFlag, (typeof UNREAD_FLAGS)[number]>;
