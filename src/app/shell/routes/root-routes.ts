import type { Routes } from '@angular/router';
import { answeredTapGuard } from '../guards/answered-tap-guard';
import { AuthGuard } from '../guards/auth-guard';
import { tabRoutes } from './tab-routes';

/** A constant of the build (angular.json, tools/build.js), so that production builds don't contain the page with all controls. */
declare const HAS_KIT: boolean;

/** The app's top-level routes. Everything except the login is under the tabs. */
export const rootRoutes: Routes = [
  {
    path: 'login',
    children: [
      {
        path: '',
        pathMatch: 'full',
        canActivate: [AuthGuard],
        loadComponent: () => import('../login/embedded-login-component').then((file) => file.EmbeddedLoginComponent),
      },
      {
        path: 'callback',
        loadComponent: () => import('../login/embedded-auth-callback-component').then((file) => file.EmbeddedAuthCallbackComponent),
      },
    ],
  },
  {
    path: 'signup',
    canActivate: [AuthGuard],
    loadComponent: () => import('../login/embedded-signup-component').then((file) => file.EmbeddedSignupComponent),
  },
  {
    path: 'tabs',
    canActivateChild: [answeredTapGuard],
    loadComponent: () => import('../tabs/tabs-page').then((file) => file.TabsPage),
    children: tabRoutes,
  },
  ...(HAS_KIT ? [{ path: 'kit', loadComponent: () => import('../kit/kit-page').then((file) => file.KitPage) }] : []),
  { path: 'onboard-experience', redirectTo: '/tabs/onboard-experience' },
  { path: '**', redirectTo: '/tabs/home' },
];
