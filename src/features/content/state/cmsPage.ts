/**
 * A page of the content service: slots in order, each with the components that blocks draw. Editors fill these
 * records by hand, so any field may be missing.
 */

/** One entry for each kind of device; phones take "iphone" or "android". */
export interface CmsMedia {
  format?: string;
  url?: string;
}

/** Milliseconds since 1970, also as text. */
type Time = number | string;

interface CmsLink {
  linkName?: string;
  url?: string;
}

export interface CmsButton {
  text?: string;
  url?: string;
  /** The label of a tab on the category page. */
  deptName?: string;
}

export interface CmsBanner {
  medias?: CmsMedia[];
  urlLink?: string;
  urlLinkList?: string[];
  linkUrlText?: string;
  linkTextList?: string[];
  buttons?: CmsButton[];
  bannerLead?: string;
  bannerTitle?: string;
  bannerDescription?: string;
  bannerType?: string;
  video?: unknown;
  thumbnail?: string;
  /** The window in which a hero banner shows. */
  startTime?: number;
  endTime?: number;
  /** "true" turns on the window and countdown of a grid banner. */
  showTimer?: string;
  timerStartTime?: Time;
  timerEndTime?: Time;
  shortTitle?: string;
  appStyleClass?: string;
}

export interface CmsMessage {
  title?: string;
  description?: string;
  link?: CmsLink;
  images?: CmsMedia[];
  bgColour?: string;
  stripLineColor?: string;
}

export interface CmsProduct {
  code?: string;
  name?: string;
  url?: string;
  images?: CmsMedia[];
  price?: { value?: number };
  basePrice?: { value?: number };
  badges?: {
    badges?: { code?: string; title?: string; cssStyle?: string };
    visible?: boolean;
    position?: string;
  }[];
  categories?: { code?: string }[];
  brand?: { name?: string };
}

export interface CmsComponent {
  componentId?: string;
  type?: string;
  layoutType?: string;
  /** The title of a recommendation widget. */
  layoutName?: string;
  /** Which widget a "KVNAPIComponent" is. */
  apiName?: string;
  title?: string;
  titleStyleDesign?: string;
  descStyleDesign?: string;
  bannerHeading?: string;
  headerImage?: unknown;
  gridBanners?: CmsBanner[];
  tabbedBanners?: CmsBanner[];
  trendingBanners?: CmsBanner[];
  trendingBannerList?: CmsComponent[];
  messages?: CmsMessage[];
  products?: CmsProduct[];
  link?: CmsLink;
  linkUrlText?: string;
  urlLinkDetails?: { title?: string; url?: string }[];
  responsiveRow?: number | string;
  responsiveColumn?: number | string;
  ratio?: number | string;
  isFullScreen?: boolean;
  showRectImg?: boolean;
  showTimer?: boolean | string;
  timerStartTime?: Time;
  timerEndTime?: Time;
}

export interface CmsSlot {
  slotId?: string;
  name?: string;
  type?: string;
  bgColor?: string;
  bgImage?: CmsMedia[];
  components?: CmsComponent[];
}

export interface CmsPage {
  pageId?: string;
  /** The department that was asked for; added by the app. */
  did?: string;
  slots?: CmsSlot[];
  /** Only a shop in the shop has one. */
  logo?: CmsMedia[];
}
