/** Types of the settings of a build: values that depend on the environment or must not be in the source code. */

export type ConceptKey = 'auralis' | 'torvo' | 'nesterra' | 'pemmi';
export type PerConcept<Value> = Readonly<Record<ConceptKey, Value>>;

/** Creates a record with one value for each shop. */
export const createValuePerConcept = <Value>(
  getValue: (concept: ConceptKey) => Value,
): PerConcept<Value> => ({
  auralis: getValue('auralis'),
  torvo: getValue('torvo'),
  nesterra: getValue('nesterra'),
  pemmi: getValue('pemmi'),
});

/** Keys of one shop's external services. If a key is empty, the shop doesn't use the service. */
export interface ServiceKeyRecord {
  unbxd: { ubdAK: string; ubdSK: string };
  google: { gmpKy: string; gaTkgID: string; gmTkgID: string };
  f: { appId: string; cT: string };
  reCaptcha: { scrtky: string; stKy: string };
  chatGpt?: { key: string };
  mgK: { k: string };
  branch: { k: string };
  msClarity?: { k: string };
}

export interface ClientCredentials {
  desktop: { clientSecret: string };
  phone: { clientSecret: string };
  IPHONE: { clientSecret: string };
  ANDROID: { clientSecret: string };
  /** Key for signing the response that contains the anonymous token. */
  jwtSecret: string;
}

export interface SocialMedia {
  facebook: string;
  twitter: string;
  instagram: string;
}

/** Contact details, links and addresses that one shop shows to its shoppers. */
export interface ConceptContacts {
  storePage: string;
  careNumber: string;
  supportEmail: string;
  /** Host name, without "https://". */
  helpCentre: string;
  returnPolicyFolder: string;
  /** The shop's account names on these networks. */
  socialMedia: SocialMedia;
  /** URLs of the shop's profiles on these networks. */
  socialMediaLink: SocialMedia;
  appStoreLinks: { ios: string; android: string; huawei?: string };
}

/** Paths of the configuration files that Firebase provides for an app. They start at the project's folder. */
export interface FirebaseFiles {
  android: string;
  ios: string;
}

export interface Settings {
  buildInfo: { build: string; debug: boolean };
  /** URL of the local sandbox that plays all external services. Missing in builds that use the real ones. */
  sandbox?: string;
  clientCredentials: ClientCredentials;
  serviceKeys: Readonly<Record<'uat1' | 'uat2' | 'uatin' | 'prod', PerConcept<ServiceKeyRecord>>>;
  /** Configuration files of Firebase. Without them, the build doesn't use Firebase. */
  firebaseFiles?: PerConcept<FirebaseFiles>;
  /** Number of the marketing service's data centre. Without it, the build doesn't use this service. */
  marketingDataCentre?: number;
  /** Hosts of the deep-link service. Without them, its links open in the browser instead of the app. */
  linkHosts?: PerConcept<readonly string[]>;
  /** Domains of the web shops, without the name of the build in front, such as "www". */
  webShopDomains: { in: PerConcept<string>; default: PerConcept<string> };
  /** Hosts of the web shops. The app opens links to all four of them itself, not in the browser. */
  webShopHosts: PerConcept<string>;
  /** Ids for the marketing service outside India. Only the web shop uses them. */
  moengageDefault: PerConcept<string>;
  configHost: string;
  /** Host of the service that finds products and suggests search terms. */
  searchHost: string;
  /** Host of the service that turns a description into search terms. */
  chatHost: string;
  /** Hosts that recommend products. `global` is for the home page and departments, `regional` for all other pages. */
  recommendationHosts: { global: string; regional: string };
  /** Host to which searches and purchases are reported, for the search service. */
  trackerHost: string;
  /** URLs of the search service's tracking script, which only web pages use. */
  trackerScripts: PerConcept<string>;
  /**
   * Host of the public map service. To show a position, open `/maps?q=latitude,longitude` or
   * `/maps/search/?query=latitude,longitude`.
   */
  mapHost: string;
  /** Domain of the e-mail addresses that the sign-in service generates for shoppers who have none. */
  generatedMailDomain: string;
  /** Key for "pay later" orders at the payment gateway. Only used if the backend's response doesn't contain a key. */
  payLaterMerchantKey: string;
  offerHosts: { test: string; production: string };
  /** URL of the host for images and other files. Ends in "/". */
  assetsUrl: string;
  imageHosts: readonly string[];
  contacts: PerConcept<ConceptContacts>;
  rightsHolder: string;
}

/** Returns the service keys of all shops for the build's environment, or undefined if the environment is unknown. */
export function getServiceKeysForBuild({ buildInfo, serviceKeys: { uat1, uat2, uatin, prod } }: Settings) {
  const keysByBuild: Readonly<Record<string, PerConcept<ServiceKeyRecord>>> = {
    uat1,
    uat2,
    uat5: uat2,
    uatin,
    prod,
    www: prod,
    alpha: prod,
    beta: prod,
  };
  return Object.hasOwn(keysByBuild, buildInfo.build) ? keysByBuild[buildInfo.build] : undefined;
}
