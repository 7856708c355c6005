import { site } from "../../core/site";

// Where places lie on a flat map of square pictures, each zoom level twice as wide as the one before.

export interface Place {
  latitude: number;
  longitude: number;
}
export interface Point {
  x: number;
  y: number;
}
export interface Box {
  width: number;
  height: number;
}

export interface Tile extends Point {
  key: string;
  url: string;
}

export const TILE_SIZE = 256;
const MIN_ZOOM = 3;
export const MAX_ZOOM = 19;
const EDGE_LATITUDE = 85.0511;
const EQUATOR_METRES_PER_PIXEL = 156_543.03392;

const worldSize = (zoom: number) => TILE_SIZE * 2 ** zoom;
const modulo = (value: number, size: number) => ((value % size) + size) % size;

export const clampLatitude = (latitude: number) => Math.max(-EDGE_LATITUDE, Math.min(latitude, EDGE_LATITUDE));
export const wrapLongitude = (longitude: number) => modulo(longitude + 180, 360) - 180;
export const clampZoom = (zoom: number) => Math.max(MIN_ZOOM, Math.min(zoom, MAX_ZOOM));

export function latLonToPixel(latitude: number, longitude: number, zoom: number): Point {
  const sine = Math.sin((clampLatitude(latitude) * Math.PI) / 180);
  const size = worldSize(zoom);
  return {
    x: ((longitude + 180) / 360) * size,
    y: (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size,
  };
}

export function pixelToLatLon(x: number, y: number, zoom: number): Place {
  const size = worldSize(zoom);
  const latitude = (Math.atan(Math.sinh(Math.PI - (2 * Math.PI * y) / size)) * 180) / Math.PI;
  return { latitude, longitude: (x / size) * 360 - 180 };
}

export const tileUrl = (zoom: number, x: number, y: number) => `${site.tileOrigin}/${zoom}/${x}/${y}.png`;

export const metresPerPixel = (latitude: number, zoom: number) =>
  (EQUATOR_METRES_PER_PIXEL * Math.cos((latitude * Math.PI) / 180)) / 2 ** zoom;

/** The box's corner in the world, in whole pixels: between them the pictures would show seams. */
export function cornerOf(centre: Place, zoom: number, { width, height }: Box): Point {
  const { x, y } = latLonToPixel(centre.latitude, centre.longitude, zoom);
  return { x: Math.round(x - width / 2), y: Math.round(y - height / 2) };
}

/** The pictures that cover the box, and where in it they lie. To the east and west the world comes again. */
export function tilesIn(corner: Point, zoom: number, { width, height }: Box): Tile[] {
  const across = 2 ** zoom;
  const first = { x: Math.floor(corner.x / TILE_SIZE), y: Math.max(0, Math.floor(corner.y / TILE_SIZE)) };
  const last = {
    x: Math.floor((corner.x + width) / TILE_SIZE),
    y: Math.min(across - 1, Math.floor((corner.y + height) / TILE_SIZE)),
  };
  const tiles: Tile[] = [];
  for (let row = first.y; row <= last.y; row++)
    for (let column = first.x; column <= last.x; column++)
      tiles.push({
        key: `${zoom}/${column}/${row}`,
        url: tileUrl(zoom, modulo(column, across), row),
        x: column * TILE_SIZE - corner.x,
        y: row * TILE_SIZE - corner.y,
      });
  return tiles;
}

/** Where a place lies in the box: on that copy of the world that is nearest to its middle. */
export function placeIn(corner: Point, zoom: number, { width }: Box, { latitude, longitude }: Place): Point {
  const { x, y } = latLonToPixel(latitude, longitude, zoom);
  const size = worldSize(zoom);
  const turns = Math.round((corner.x + width / 2 - x) / size);
  return { x: x + turns * size - corner.x, y: y - corner.y };
}
