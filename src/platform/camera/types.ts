/** "blocked": the system won't ask the shopper again; only its settings can change that. */
export type CameraAnswer = 'granted' | 'denied' | 'blocked';

export interface CameraProps {
  /** The one that looks at the shopper. */
  isFront: boolean;
  /** Does nothing where the camera has no torch. */
  isLit: boolean;
  /** Told each code in the picture again and again, for as long as it is there. */
  onCode: (code: string) => void;
}
