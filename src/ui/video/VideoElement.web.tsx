import { useEffect, useImperativeHandle, useRef } from 'react';
import type { VideoElementProps } from './videoElementProps';

export function VideoElement({ ref, source, paused, muted, ...events }: VideoElementProps) {
  const video = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({
    seek: (seconds) => {
      if (video.current) video.current.currentTime = seconds;
    },
  }));
  useEffect(() => {
    if (paused) video.current?.pause();
    // `play` fails if the video is paused again before it has started.
    else video.current?.play().catch(() => {});
  }, [paused]);
  return (
    <video
      ref={video}
      src={source}
      // Lets the video continue when its source changes.
      autoPlay={!paused}
      muted={muted}
      playsInline
      onLoadedData={({ currentTarget: { videoWidth, videoHeight } }) =>
        events.onLoad({ width: videoWidth, height: videoHeight })
      }
      onTimeUpdate={({ currentTarget }) => events.onProgress(currentTarget.currentTime)}
      onEnded={events.onEnd}
      style={{ position: 'absolute', width: '100%', height: '100%' }}
    />
  );
}
