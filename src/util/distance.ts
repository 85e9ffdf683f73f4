/**
 * Computes the distance between two positions given in degrees with the haversine formula, on a
 * spherical Earth.
 */
export type Position = { latitude: number; longitude: number };

const EARTH_RADIUS = 6_371_000;

/** The great-circle distance. */
export function distanceInMeters(from: Position, to: Position) {
  const latitudes = Math.sin(radians(to.latitude - from.latitude) / 2) ** 2;
  const longitudes = Math.sin(radians(to.longitude - from.longitude) / 2) ** 2;
  const chord = latitudes + Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * longitudes;
  // Rounding can push the root just above 1 for opposite points, where asin would give NaN.
  return 2 * EARTH_RADIUS * Math.asin(Math.min(1, Math.sqrt(chord)));
}

function radians(degrees: number) {
  return (degrees * Math.PI) / 180;
}
