import { useEffect, useRef } from 'react';
import { forgetPhoto, readPhoto } from '../device/photos';
import { platform } from '../device/platform';
import { useOpen } from '../screens/navigation';
import { useService } from '../service';
import { type FormOwner, useFormOwner, useStatePerOwner } from '../service/hooks';
import { type AddPhotosOptions, useAddPhotos } from './add';

/**
 * Returns a function that shows pictures full screen, starting at index `at`. On iOS, the host shows the pictures. On
 * other systems, the function opens the route named by `screen`.
 */
export function useOpenPictures(
  screen: 'PreviewPicturePage' | 'PreviewPicture_VEKOR' = 'PreviewPicturePage',
) {
  const { host, busy } = useService();
  const open = useOpen();
  return async (pictures: readonly string[], at = 0) => {
    if (platform !== 'ios') return open(screen, { pictures, at });
    const photos = await busy(() => Promise.all(pictures.map(addressForHost)));
    host.send('browsePhotos', { photos: photos.map(attachUrl => ({ attachUrl })), currentPage: at });
  };
}

/** Converts a local photo to a data URL, since the host may be unable to read the service's files. */
const addressForHost = async (picture: string) =>
  /^(https?|data):/.test(picture)
    ? picture
    : `data:image/jpeg;base64,${await readPhoto(picture).catch(() => '')}`;

interface OfWhom extends AddPhotosOptions {
  /** The person whom the form is for. Each person has a separate list of photos. */
  whose?: FormOwner;
}

/**
 * Manages the photos attached to a form. `most` is the maximum number of photos. Pass the result to the grid:
 * `<PhotoGrid {...usePhotos(3)} />`.
 */
export function usePhotos(most: number, { whose, ...adding }: OfWhom = {}) {
  const { toast } = useService();
  const anybodys = useFormOwner(undefined);
  const [photos, setPhotos] = useStatePerOwner<readonly string[]>(whose ?? anybodys, []);
  /**
   * The photos of every person selected in this form, kept so that all the files can be deleted on unmount. `photos`
   * holds only the current person's photos.
   */
  const held = useRef(new Set<string>());

  const add = useAddPhotos(taken => {
    for (const photo of taken) held.current.add(photo);
    if (photos.length + taken.length > most) toast(`最多选择${most === 3 ? '三' : most}张图片`);
    setPhotos(known => [...known, ...taken].slice(0, most));
  }, adding);
  const remove = (photo: string) => {
    held.current.delete(photo);
    forgetPhoto(photo);
    setPhotos(known => known.filter(other => other !== photo));
  };
  // Delete the photo files when the form unmounts, so patients' photos don't remain on the phone.
  useEffect(() => () => held.current.forEach(forgetPhoto), []);

  const open = useOpen();
  const openByHost = useOpenPictures();
  const show = (at: number) =>
    adding.of === 'feedback' ? open('PreviewPicture', { pictures: photos, at }) : openByHost(photos, at);
  return { photos, most, add: () => add(most - photos.length), remove, open: show };
}
