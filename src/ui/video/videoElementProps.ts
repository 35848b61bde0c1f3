import type { Ref } from 'react';

export interface VideoElementHandle {
  /** Jumps to a time in seconds. */
  seek(time: number): void;
}

/** Props of a plain video without controls, which fills the view around it. */
export interface VideoElementProps {
  ref?: Ref<VideoElementHandle>;
  source: string;
  paused: boolean;
  muted: boolean;
  /** Called for each new source. */
  onLoad: (size: { width: number; height: number }) => void;
  onProgress: (seconds: number) => void;
  onEnd: () => void;
}
