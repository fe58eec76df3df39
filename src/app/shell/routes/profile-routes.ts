import type { Routes } from '@angular/router';

/** Routes under "/tabs/profile". The profile page wraps all the others. */
export const profileRoutes: Routes = [
  {
    path: '',
    loadComponent: () => import('../../profile/page/profile-page').then((file) => file.ProfilePage),
    children: [
      {
        path: 'account-menu',
        loadComponent: () => import('../../profile/menu/account-menu-component').then((file) => file.AccountMenuComponent),
      },
      {
        path: 'personal-details',
        loadComponent: () => import('../../profile/details/personal-details-component').then((file) => file.PersonalDetailsComponent),
      },
      {
        path: 'preferences',
        loadComponent: () => import('../../profile/preferences/preferences-component').then((file) => file.PreferencesComponent),
      },
      {
        path: 'companions',
        loadComponent: () => import('../../profile/companions/companions-component').then((file) => file.CompanionsComponent),
      },
      {
        path: 'payment-methods',
        loadComponent: () => import('../../profile/wallet/wallet-component').then((file) => file.WalletComponent),
      },
      {
        path: 'credits',
        loadComponent: () => import('../../profile/credits/flight-credits-component').then((file) => file.FlightCreditsComponent),
      },
      {
        path: 'loyalty-dashboard',
        loadComponent: () => import('../../loyalty/dashboard/loyalty-dashboard-component').then((file) => file.LoyaltyDashboardComponent),
      },
      {
        path: 'loyalty',
        loadComponent: () =>
          import('../../loyalty/activity/tavropoint-activity-component').then((file) => file.TavropointActivityComponent),
      },
      { path: '**', redirectTo: 'account-menu' },
    ],
  },
];
