/** About fifty cities of India, to which the shops deliver. */

/**
 * Pincode, name, latitude, longitude and state of each city. The pincode is that of the main post office. All pincodes
 * of the city have the same first three digits.
 */
export const CITIES = [
  ['110001', 'New Delhi', 28.63, 77.22, 'DL'],
  ['121001', 'Faridabad', 28.41, 77.31, 'HR'],
  ['122001', 'Gurugram', 28.46, 77.03, 'HR'],
  ['141001', 'Ludhiana', 30.9, 75.85, 'PB'],
  ['143001', 'Amritsar', 31.63, 74.87, 'PB'],
  ['160017', 'Chandigarh', 30.74, 76.78, 'CH'],
  ['171001', 'Shimla', 31.1, 77.17, 'HP'],
  ['180001', 'Jammu', 32.73, 74.86, 'JK'],
  ['194101', 'Leh', 34.16, 77.58, 'LA'],
  ['201301', 'Noida', 28.57, 77.32, 'UP'],
  ['208001', 'Kanpur', 26.45, 80.35, 'UP'],
  ['221001', 'Varanasi', 25.32, 83.01, 'UP'],
  ['226001', 'Lucknow', 26.85, 80.95, 'UP'],
  ['248001', 'Dehradun', 30.32, 78.03, 'UK'],
  ['282001', 'Agra', 27.18, 78.02, 'UP'],
  ['302001', 'Jaipur', 26.92, 75.79, 'RJ'],
  ['313001', 'Udaipur', 24.58, 73.68, 'RJ'],
  ['342001', 'Jodhpur', 26.29, 73.02, 'RJ'],
  ['360001', 'Rajkot', 22.3, 70.8, 'GJ'],
  ['380001', 'Ahmedabad', 23.02, 72.57, 'GJ'],
  ['390001', 'Vadodara', 22.31, 73.18, 'GJ'],
  ['395003', 'Surat', 21.17, 72.83, 'GJ'],
  ['400001', 'Mumbai', 19.08, 72.88, 'MH'],
  ['403001', 'Panaji', 15.49, 73.83, 'GA'],
  ['411001', 'Pune', 18.52, 73.86, 'MH'],
  ['422001', 'Nashik', 20.0, 73.79, 'MH'],
  ['440001', 'Nagpur', 21.15, 79.09, 'MH'],
  ['452001', 'Indore', 22.72, 75.86, 'MP'],
  ['462001', 'Bhopal', 23.26, 77.41, 'MP'],
  ['492001', 'Raipur', 21.25, 81.63, 'CG'],
  ['500001', 'Hyderabad', 17.39, 78.49, 'TS'],
  ['520001', 'Vijayawada', 16.51, 80.65, 'AP'],
  ['530001', 'Visakhapatnam', 17.69, 83.22, 'AP'],
  ['560001', 'Bengaluru', 12.97, 77.59, 'KA'],
  ['570001', 'Mysuru', 12.3, 76.64, 'KA'],
  ['575001', 'Mangaluru', 12.91, 74.86, 'KA'],
  ['600001', 'Chennai', 13.08, 80.27, 'TN'],
  ['625001', 'Madurai', 9.93, 78.12, 'TN'],
  ['641001', 'Coimbatore', 11.02, 76.96, 'TN'],
  ['682001', 'Kochi', 9.93, 76.27, 'KL'],
  ['695001', 'Thiruvananthapuram', 8.52, 76.94, 'KL'],
  ['700001', 'Kolkata', 22.57, 88.36, 'WB'],
  ['734001', 'Siliguri', 26.73, 88.4, 'WB'],
  ['744101', 'Port Blair', 11.62, 92.73, 'AN'],
  ['751001', 'Bhubaneswar', 20.3, 85.82, 'OD'],
  ['781001', 'Guwahati', 26.14, 91.74, 'AS'],
  ['793001', 'Shillong', 25.58, 91.89, 'ML'],
  ['800001', 'Patna', 25.59, 85.14, 'BR'],
  ['834001', 'Ranchi', 23.34, 85.31, 'JH'],
] as const;

export type City = (typeof CITIES)[number];

/** Names of states and territories. The keys are the second parts of their ISO codes, such as "KA" in "IN-KA". */
const STATES: Readonly<Record<City[4], string>> = {
  AN: 'Andaman and Nicobar Islands',
  AP: 'Andhra Pradesh',
  AS: 'Assam',
  BR: 'Bihar',
  CG: 'Chhattisgarh',
  CH: 'Chandigarh',
  DL: 'Delhi',
  GA: 'Goa',
  GJ: 'Gujarat',
  HP: 'Himachal Pradesh',
  HR: 'Haryana',
  JH: 'Jharkhand',
  JK: 'Jammu and Kashmir',
  KA: 'Karnataka',
  KL: 'Kerala',
  LA: 'Ladakh',
  MH: 'Maharashtra',
  ML: 'Meghalaya',
  MP: 'Madhya Pradesh',
  OD: 'Odisha',
  PB: 'Punjab',
  RJ: 'Rajasthan',
  TN: 'Tamil Nadu',
  TS: 'Telangana',
  UK: 'Uttarakhand',
  UP: 'Uttar Pradesh',
  WB: 'West Bengal',
};
export const getIndianState = ([, , , , code]: City) => ({
  name: STATES[code],
  isocode: `IN-${code}`,
  isocodeShort: code,
  countryIso: 'IN',
});

/** First digits of pincodes in cities with a warehouse, where deliveries are faster. */
const LARGE_CITY_PREFIXES = ['110', '380', '400', '500', '560', '600', '700'];
export const isLargeCity = (pincode: string) => LARGE_CITY_PREFIXES.includes(pincode.slice(0, 3));
/** First digits of the pincodes in Leh, the only city to which no shop delivers. */
const UNSERVED_PREFIX = '194';
export const isUnservedPincode = (pincode: string) => pincode.startsWith(UNSERVED_PREFIX);

/** Regions of India. The index is the first digit of a pincode. Content and prices depend on the region. */
export const REGIONS_BY_FIRST_DIGIT = [
  '',
  'NORTH',
  'NORTH',
  'WEST',
  'WEST',
  'SOUTH',
  'SOUTH',
  'EAST',
  'EAST',
] as const;

/** Finds the city of a pincode, or undefined if the pincode is invalid or unknown. */
export const findCity = (pincode: string) =>
  /^\d{6}$/.test(pincode)
    ? CITIES.find(([cityPincode]) => pincode.startsWith(cityPincode.slice(0, 3)))
    : undefined;

/** Finds the city of a pincode, or undefined if no shop delivers there. */
export const findServedCity = (pincode = '') => (isUnservedPincode(pincode) ? undefined : findCity(pincode));

/** Finds the city nearest to a position, or undefined if it is more than one degree away, which is about 100 km. */
export function findNearestCity(latitude: number, longitude: number) {
  const getDegreesAway = ([, , cityLatitude, cityLongitude]: City) =>
    Math.hypot(cityLatitude - latitude, cityLongitude - longitude);
  const [nearestCity] = [...CITIES].sort((one, other) => getDegreesAway(one) - getDegreesAway(other));
  return nearestCity && getDegreesAway(nearestCity) < 1 ? nearestCity : undefined;
}
