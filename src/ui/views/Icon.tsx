/** The app's icons. They are drawn in black on a grid of 24 points, and can be shown in any colour and size. */
import { BUILD_CONCEPT } from '@/config/build';
import { prefetchImage, TintedImage } from '../images/TintedImage';

/** Each shop has its own icon for categories, which shows what it sells. */
const categoriesIcon = {
  auralis: require('../../../assets/icons/categories-auralis.svg'),
  torvo: require('../../../assets/icons/categories-torvo.svg'),
  nesterra: require('../../../assets/icons/categories-nesterra.svg'),
  pemmi: require('../../../assets/icons/categories-pemmi.svg'),
}[BUILD_CONCEPT];

const icons = {
  account: require('../../../assets/icons/account.svg'),
  alert: require('../../../assets/icons/alert.svg'),
  back: require('../../../assets/icons/back.svg'),
  bank: require('../../../assets/icons/bank.svg'),
  basket: require('../../../assets/icons/basket.svg'),
  bell: require('../../../assets/icons/bell.svg'),
  calendar: require('../../../assets/icons/calendar.svg'),
  card: require('../../../assets/icons/card.svg'),
  cash: require('../../../assets/icons/cash.svg'),
  categories: categoriesIcon,
  chevron: require('../../../assets/icons/chevron.svg'),
  clock: require('../../../assets/icons/clock.svg'),
  close: require('../../../assets/icons/close.svg'),
  department: require('../../../assets/icons/department.svg'),
  fill: require('../../../assets/icons/fill.svg'),
  filter: require('../../../assets/icons/filter.svg'),
  gift: require('../../../assets/icons/gift.svg'),
  heart: require('../../../assets/icons/heart.svg'),
  home: require('../../../assets/icons/home.svg'),
  info: require('../../../assets/icons/info.svg'),
  lock: require('../../../assets/icons/lock.svg'),
  look: require('../../../assets/icons/look.svg'),
  mail: require('../../../assets/icons/mail.svg'),
  mobile: require('../../../assets/icons/mobile.svg'),
  mute: require('../../../assets/icons/mute.svg'),
  parcel: require('../../../assets/icons/parcel.svg'),
  pause: require('../../../assets/icons/pause.svg'),
  phone: require('../../../assets/icons/phone.svg'),
  pin: require('../../../assets/icons/pin.svg'),
  play: require('../../../assets/icons/play.svg'),
  replay: require('../../../assets/icons/replay.svg'),
  scan: require('../../../assets/icons/scan.svg'),
  search: require('../../../assets/icons/search.svg'),
  settings: require('../../../assets/icons/settings.svg'),
  share: require('../../../assets/icons/share.svg'),
  'sign-out': require('../../../assets/icons/sign-out.svg'),
  sort: require('../../../assets/icons/sort.svg'),
  star: require('../../../assets/icons/star.svg'),
  'star-filled': require('../../../assets/icons/star-filled.svg'),
  store: require('../../../assets/icons/store.svg'),
  thumb: require('../../../assets/icons/thumb.svg'),
  tick: require('../../../assets/icons/tick.svg'),
  torch: require('../../../assets/icons/torch.svg'),
  turn: require('../../../assets/icons/turn.svg'),
  unmute: require('../../../assets/icons/unmute.svg'),
  wallet: require('../../../assets/icons/wallet.svg'),
};

export type IconName = keyof typeof icons;

/** Loads all icons early, so that the next screen can show them even without a connection. */
export const prefetchIcons = () => Object.values(icons).forEach(prefetchImage);

interface Props {
  name: IconName;
  size?: number;
  color?: string;
  testID?: string;
}

/** Shows an icon. Screen readers ignore it, so the button around it needs a label. */
export const Icon = ({ name, size = 24, color = '#000000', testID }: Props) => (
  <TintedImage testID={testID} source={icons[name]} color={color} style={{ width: size, height: size }} />
);
