/** "blocked" means that the system won't ask the shopper again. Only they can change this, in the system's settings. */
export type CameraPermission = 'granted' | 'denied' | 'blocked';

export interface CameraProps {
  /** Whether to use the front camera. */
  isFront: boolean;
  /** Whether to turn on the torch, if the camera has one. */
  isLit: boolean;
  /** Called again and again for each code, as long as the camera sees it. */
  onCode: (code: string) => void;
}
