import type { PositionError, PositionRequest, PositionResult } from './types';

export const getCurrentPosition = (request: PositionRequest) =>
  new Promise<PositionResult>((resolve) => {
    const fail = ({ code, message }: PositionError) => resolve({ location: null, error: { code, message } });
    if (!navigator.geolocation) {
      fail({ code: 0, message: 'Geolocation is not supported by your browser' });
      return;
    }
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ location: { latitude, longitude }, error: null }),
      fail,
      request,
    );
  });
