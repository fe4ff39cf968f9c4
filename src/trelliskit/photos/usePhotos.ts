import { useEffect, useRef, useState } from 'react';
import { deletePhoto, readPhoto } from '../device/photos';
import { deviceOS } from '../device/platform';
import { useNavigate } from '../screens/navigation';
import { useService } from '../service';
import { type AddPhotosOptions, useAddPhotos } from './add';

/**
 * Returns a function that shows pictures full screen, starting at `index`. On iOS, the host shows the pictures. On
 * other systems, the function opens the route named by `screenName`.
 */
export function useOpenPictures(
  screenName: 'PreviewPicturePage' | 'PreviewPicture_VEKOR' = 'PreviewPicturePage',
) {
  const { host, busy } = useService();
  const navigate = useNavigate();
  return async (pictures: readonly string[], index = 0) => {
    if (deviceOS !== 'ios') return navigate(screenName, { pictures, at: index });
    const photoUrls = await busy(() => Promise.all(pictures.map(createUrlForHost)));
    host.send('browsePhotos', { photos: photoUrls.map(attachUrl => ({ attachUrl })), currentPage: index });
  };
}

/** Converts a local photo to a data URL, since the host may be unable to read the service's files. */
const createUrlForHost = async (picture: string) =>
  /^(https?|data):/.test(picture)
    ? picture
    : `data:image/jpeg;base64,${await readPhoto(picture).catch(() => '')}`;

/**
 * Manages the photos attached to a form. `max` is the maximum number of photos. Pass the result to the grid:
 * `<PhotoGrid {...usePhotos(3)} />`.
 */
export function usePhotos(max: number, addOptions: AddPhotosOptions = {}) {
  const { toast } = useService();
  const [photos, setPhotos] = useState<readonly string[]>([]);
  /** All added photos, including those beyond `max`, kept so that their files can be deleted on unmount. */
  const allPhotos = useRef(new Set<string>());

  const addPhotos = useAddPhotos(newPhotos => {
    for (const photo of newPhotos) allPhotos.current.add(photo);
    if (photos.length + newPhotos.length > max) toast(`最多选择${max === 3 ? '三' : max}张图片`);
    setPhotos(previous => [...previous, ...newPhotos].slice(0, max));
  }, addOptions);
  const onRemove = (photo: string) => {
    allPhotos.current.delete(photo);
    deletePhoto(photo);
    setPhotos(previous => previous.filter(other => other !== photo));
  };
  // Delete the photo files when the form unmounts, so patients' photos don't remain on the phone.
  useEffect(() => () => allPhotos.current.forEach(deletePhoto), []);

  const navigate = useNavigate();
  const openPictures = useOpenPictures();
  const openPhoto = (index: number) =>
    addOptions.formKind === 'feedback'
      ? navigate('PreviewPicture', { pictures: photos, at: index })
      : openPictures(photos, index);
  return { photos, max, onAdd: () => addPhotos(max - photos.length), onRemove, onOpen: openPhoto };
}
