import type { Ref } from 'react';

export interface VideoElementHandle {
  /** To a time in seconds. */
  seek(time: number): void;
}

/** The bare film, without a control. Fills the view around it. */
export interface VideoElementProps {
  ref?: Ref<VideoElementHandle>;
  source: string;
  paused: boolean;
  muted: boolean;
  /** Comes anew with each source. */
  onLoad: (size: { width: number; height: number }) => void;
  onProgress: (time: number) => void;
  onEnd: () => void;
}
