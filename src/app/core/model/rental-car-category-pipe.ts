import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { rentalCarCategory } from './car-category';

/** Shows the category of a rental car. */
@Pipe({ name: 'rentalCarCategory' })
export class RentalCarCategoryPipe implements PipeTransform {
  readonly transform = rentalCarCategory;
}
