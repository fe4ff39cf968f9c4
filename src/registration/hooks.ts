import { useRef } from 'react';
import { deletePhoto } from '../trelliskit/photos';
import { useNavigate } from '../trelliskit/screens/navigation';
import { useMount } from '../trelliskit/service/hooks';
import type { Registration } from './registration';

/**
 * Returns the header button that opens the registration history. Only the first screen of a registration
 * (`isFirstStep`) has this button. Other screens get `undefined`.
 */
export function useHistoryButton(registration: Registration | undefined, isFirstStep: boolean) {
  const navigate = useNavigate();
  const openHistory = () => {
    if (registration) navigate('RegistrationHistory', { registration });
  };
  return isFirstStep ? (['填报记录', openHistory] as const) : undefined;
}

/** Returns a function that deletes an ID document photo as soon as the calling screen has unmounted. */
export function useDeletePhotoOnUnmount(): (photo?: string) => void {
  const temporaryPhotos = useRef<string[]>([]);
  const isUnmounted = useRef(false);
  useMount(() => () => {
    isUnmounted.current = true;
    temporaryPhotos.current.forEach(deletePhoto);
  });
  return photo => {
    if (!photo) return;
    if (isUnmounted.current) deletePhoto(photo);
    else temporaryPhotos.current.push(photo);
  };
}
