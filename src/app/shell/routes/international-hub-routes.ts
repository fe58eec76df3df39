import type { Routes } from '@angular/router';

/** The pages on which guests prepare for a trip abroad. They are used during check-in and on a trip. */
export const internationalHubRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('../../check-in/hub/international-hub-page').then((file) => file.InternationalHubPage),
  },
  {
    path: 'nationality-residence',
    loadComponent: () => import('../../check-in/nationality/nationality-residence-page').then((file) => file.NationalityResidencePage),
  },
  { path: 'passport', loadComponent: () => import('../../check-in/passport/passport-page').then((file) => file.PassportPage) },
  {
    path: 'emergency-contact',
    loadComponent: () => import('../../check-in/emergency-contact/emergency-contact-page').then((file) => file.EmergencyContactPage),
  },
  {
    path: 'destination-address',
    loadComponent: () => import('../../check-in/destination-address/destination-address-page').then((file) => file.DestinationAddressPage),
  },
  {
    path: 'additional-documents',
    loadComponent: () => import('../../check-in/requirements/additional-documents-page').then((file) => file.AdditionalDocumentsPage),
  },
];
