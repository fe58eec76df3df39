import type { Service } from '../kernel/call';
import { lakes, land } from '../world/land';

const area = (outlines: number[][][]) => ({
  type: 'geojson',
  data: { type: 'Feature', properties: {}, geometry: { type: 'MultiPolygon', coordinates: outlines.map((outline) => [outline]) } },
});

const SEA = '#d3e5f7';

/** The background of maps: a style that contains the coastlines, without any tiles. */
export const mapTiles: Service = {
  path: 'tiles',
  rest: {
    'GET styles/bright': () => ({
      version: 8,
      sources: { land: area(land), lakes: area(lakes) },
      layers: [
        { id: 'sea', type: 'background', paint: { 'background-color': SEA } },
        { id: 'land', type: 'fill', source: 'land', paint: { 'fill-color': '#f4f3ee' } },
        { id: 'coast', type: 'line', source: 'land', paint: { 'line-color': '#b9cfe4', 'line-width': 1 } },
        { id: 'lakes', type: 'fill', source: 'lakes', paint: { 'fill-color': SEA } },
      ],
    }),
  },
};
