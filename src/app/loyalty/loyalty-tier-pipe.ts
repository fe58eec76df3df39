/*
 * Labels a level number for templates. Missing values, 0 and unlisted numbers are handled here
 * first, because getTierDisplayName would call them all 'Tavry Member'.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { getTierDisplayName, loyaltyTierInfo } from './loyalty-tiers';

/** Shows the short name of a member's level. */
@Pipe({ name: 'loyaltyTier' })
export class LoyaltyTierPipe implements PipeTransform {
  transform(tier: number | null | undefined) {
    if (tier === null || tier === undefined) return '';
    if (tier === 0) return 'Member';
    return tier in loyaltyTierInfo ? getTierDisplayName(tier) : 'Unknown Tier';
  }
}
