import type { Routes } from '@angular/router';
import { environment } from '../../../environments/environment';
import { answeredTapGuard } from '../guards/answered-tap-guard';
import { AuthGuard } from '../guards/auth-guard';
import { tabRoutes } from './tab-routes';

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
  ...(environment.production ? [] : [{ path: 'kit', loadComponent: () => import('../kit/kit-page').then((file) => file.KitPage) }]),
  { path: 'onboard-experience', redirectTo: '/tabs/onboard-experience' },
  { path: '**', redirectTo: '/tabs/home' },
];
