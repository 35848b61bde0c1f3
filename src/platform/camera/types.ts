/** "blocked" means that the system won't ask the shopper again. They can only allow the camera in the settings. */
export type CameraPermission = 'granted' | 'denied' | 'blocked';

export interface CameraProps {
  /** Whether to use the front camera. */
  usesFrontCamera: boolean;
  /** Whether to turn on the torch, if the camera has one. */
  usesTorch: boolean;
  /** Called repeatedly as long as the camera sees the code. */
  onCode: (code: string) => void;
}
