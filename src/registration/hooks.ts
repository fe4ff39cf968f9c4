import { useRef } from 'react';
import { forgetPhoto } from '../trelliskit/photos';
import { useMount } from '../trelliskit/session/hooks';

/** Photos of certificates don't outlive the screen that has made them: it hands each to what this answers. */
export function useOwnPhotos(): (photo?: string) => void {
  const own = useRef<string[]>([]);
  const gone = useRef(false);
  useMount(() => () => {
    gone.current = true;
    own.current.forEach(forgetPhoto);
  });
  return photo => {
    if (photo && gone.current) forgetPhoto(photo);
    else if (photo) own.current.push(photo);
  };
}
