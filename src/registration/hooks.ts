import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { forgetPhoto } from '../trelliskit/photos';
import { useMount } from '../trelliskit/screens/hooks';

/**
 * Tells whether an answer is still wanted. Who doesn't wait for it may have gone on to something else, or have changed
 * what it is about.
 */
export function useWanted(...about: unknown[]): () => boolean {
  const { isFocused } = useNavigation();
  const latest = useRef(about);
  latest.current = about;
  return () => isFocused() && about.every((value, at) => value === latest.current[at]);
}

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
