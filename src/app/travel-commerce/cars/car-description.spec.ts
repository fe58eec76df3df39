import { descriptionLongToJson, trimSuitcases } from './car-description';

it('reads the known features of a car, as plain text', () => {
  const lines = ['Automatic', '5 Seats', '4 doors', '2 large suitcases', '30 MPG &lt;img src=x&gt;'];
  const xml = `<ResponseXML><Features>${lines.map((line) => `<Feature>${line}</Feature>`).join('')}</Features><AtAirport>true</AtAirport></ResponseXML>`;
  expect(descriptionLongToJson(xml)).toMatchObject({
    seats: '5 Seats',
    doors: '4 doors',
    suitcases: '2 large suitcases',
    mpg: '30 MPG <img src=x>',
    atAirport: 'true',
  });
});

it.each(['five seats', '', null, '<ResponseXML><Features>'])('reports that "%s" can’t be read', (text) => {
  expect(descriptionLongToJson(text)).toEqual({ parseError: true });
});

it.each([
  ['2 large suitcases 1 small suitcase', '3 Bags'],
  ['1 suitcase', '1 Bag'],
  ['0 large, 1 small', '1 Bag'],
  ['suitcases', ''],
  [undefined, ''],
])('counts the bags of "%s": "%s"', (feature, bags) => {
  expect(trimSuitcases(feature)).toBe(bags);
});
