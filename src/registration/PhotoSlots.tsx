import Camera from 'lucide-react-native/icons/camera';
import X from 'lucide-react-native/icons/x';
import { useRef } from 'react';
import { Image, View } from 'react-native';
import { deviceOS } from '../trelliskit/device/platform';
import { useHostEvent } from '../trelliskit/host/useHostEvent';
import { askPhotoSource, getPhotos, useOpenPictures } from '../trelliskit/photos';
import { useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Pressable } from '../trelliskit/views/pressable';
import { Text } from '../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../trelliskit/views/theme';
import { type CertificatePhotos, ID_CARD_NAME, saveBase64Photo } from './registration';

export function sideLabelsOf(certificateLabel: string, sideCount: number): readonly string[] {
  if (certificateLabel === ID_CARD_NAME) return ['人像面', '国徽面'].slice(0, sideCount);
  if (sideCount === 1) return [certificateLabel === '出生证明' ? certificateLabel : '个人信息页'];
  return ['证件封面', '个人信息页'];
}

interface PhotoSlotsProps {
  /** The name of the ID document type. */
  certificateLabel: string;
  sideCount: number;
  photos: CertificatePhotos;
  /** Puts a photo into a slot, or clears the slot if `photo` is omitted. */
  onChange(slotIndex: number, photo?: string): void;
}

/** The slots for adding photos of an ID document, one per side. */
export function PhotoSlots({ certificateLabel, sideCount, photos, onChange }: PhotoSlotsProps) {
  const { service, host, toast } = useService();
  const themed = useSlotStyles();
  const { primary } = usePalette();
  const openPictures = useOpenPictures('PreviewPicture_VEKOR');
  const requestedSlotIndex = useRef(0);
  const isIdCard = certificateLabel === ID_CARD_NAME;
  const addBase64Photo = async (slotIndex: number, base64: string) => {
    const photo = await saveBase64Photo(base64);
    if (photo) onChange(slotIndex, photo);
    else toast('图片处理失败，请重试');
  };
  useHostEvent('fristVisitBase', ({ creambase, creamIdType }) => {
    // Put the photo from the host's camera into a slot. For a national ID card, `creamIdType` selects the front or back
    // slot. For any other type of document, use the slot that the user tapped.
    const idCardSlotIndex = creamIdType === '1' ? 1 : 0;
    addBase64Photo(isIdCard ? idCardSlotIndex : requestedSlotIndex.current, creambase);
  });
  const addPhoto = useSubmit(async (slotIndex: number) => {
    const source = await askPhotoSource(service);
    if (!source) return;
    requestedSlotIndex.current = slotIndex;
    const idCardSideCode = slotIndex === 0 ? '0' : '1';
    const request = {
      cardType: isIdCard ? idCardSideCode : '2',
      cardName: isIdCard ? '' : certificateLabel,
    } as const;
    const iosIdCardCamera = deviceOS === 'ios' && host.modules.IDCardCameraModule;
    if (source === 'album') {
      const [photo] = await getPhotos(service, 'album', 1, { quality: 0.8 });
      if (photo) onChange(slotIndex, photo);
    } else if (iosIdCardCamera) {
      // Don't wait for the photo: if the user leaves the camera, the host may never respond, and `useSubmit` would then
      // ignore all further taps.
      iosIdCardCamera
        .openCamera(request)
        .then(([hostPhoto]) => hostPhoto && addBase64Photo(slotIndex, hostPhoto.base64))
        .catch(() => {});
    } else host.send('creamIdcard', request);
  });
  return (
    <View style={themed.slots}>
      {sideLabelsOf(certificateLabel, sideCount).map((sideLabel, slotIndex) => {
        const photo = photos[slotIndex];
        return (
          <View key={sideLabel} style={themed.slot}>
            <Pressable
              style={[themed.frame, !photo && themed.empty]}
              onPress={() => (photo ? openPictures([photo]) : addPhoto(slotIndex))}
              accessibilityRole="button"
              accessibilityLabel={photo ? `查看${sideLabel}` : `添加${sideLabel}`}
            >
              {photo ? (
                <Image source={{ uri: photo }} style={themed.photo} />
              ) : (
                <>
                  {isIdCard && <IdCardSketch hasPortrait={slotIndex === 0} />}
                  <View style={themed.camera}>
                    <Camera size={26} color={primary} strokeWidth={1.8} />
                  </View>
                </>
              )}
            </Pressable>
            {photo && (
              <Pressable
                style={themed.removeButton}
                hitSlop={12}
                onPress={() => onChange(slotIndex)}
                accessibilityRole="button"
                accessibilityLabel={`删除${sideLabel}`}
              >
                <X size={14} color="#FFFFFF" strokeWidth={2.5} />
              </Pressable>
            )}
            <Text style={themed.sideLabel}>{sideLabel}</Text>
          </View>
        );
      })}
    </View>
  );
}

/** A placeholder sketch of one side of an ID card, with either the portrait on the right or the emblem on the left. */
function IdCardSketch({ hasPortrait }: { hasPortrait: boolean }) {
  const themed = useSlotStyles();
  return (
    <View style={[themed.sketch, !hasPortrait && themed.mirrored]}>
      <View style={themed.textLines}>
        {[60, 80, 100, 70].map(width => (
          <View key={width} style={[themed.textLine, { width: `${width}%` }]} />
        ))}
      </View>
      <View style={hasPortrait ? themed.portrait : themed.emblem} />
    </View>
  );
}

/** Shows the photos of an ID document, read-only. */
export function CertificatePhotoCard({
  certificateLabel,
  photos,
}: Pick<PhotoSlotsProps, 'certificateLabel' | 'photos'>) {
  const themed = useSlotStyles();
  const openPictures = useOpenPictures('PreviewPicture_VEKOR');
  const sideLabels = sideLabelsOf(certificateLabel, photos[1] ? 2 : 1);
  if (!photos.some(Boolean)) return null;
  return (
    <View style={themed.card}>
      <Text style={themed.heading} accessibilityRole="header">
        {certificateLabel === ID_CARD_NAME ? '身份证照' : '证件照'}
      </Text>
      <View style={themed.row}>
        {sideLabels.map((sideLabel, slotIndex) => {
          const photo = photos[slotIndex];
          return (
            photo && (
              <Pressable
                key={sideLabel}
                style={themed.photoColumn}
                onPress={() => openPictures([photo])}
                accessibilityRole="button"
                accessibilityLabel={`查看${sideLabel}`}
              >
                <Image source={{ uri: photo }} style={themed.thumbnail} />
                <Text style={themed.sideLabel}>{sideLabel}</Text>
              </Pressable>
            )
          );
        })}
      </View>
    </View>
  );
}

const useSlotStyles = themedStyles(({ primary, tint }) => ({
  slots: { alignItems: 'center', gap: 24, paddingTop: 24, paddingBottom: 16 },
  slot: { width: 207, gap: 8 },
  frame: { height: 128, alignItems: 'center', justifyContent: 'center', borderRadius: 8, overflow: 'hidden' },
  empty: { borderWidth: 1, borderStyle: 'dashed', borderColor: primary, backgroundColor: tint },
  photo: { width: '100%', height: '100%' },
  camera: {
    position: 'absolute',
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 26,
    backgroundColor: colors.card,
  },
  sketch: { flexDirection: 'row', gap: 24, width: '100%', padding: 20, opacity: 0.12 },
  mirrored: { flexDirection: 'row-reverse' },
  textLines: { flex: 1, gap: 14 },
  textLine: { height: 8, borderRadius: 4, backgroundColor: primary },
  portrait: { width: 46, height: 60, borderRadius: 4, backgroundColor: primary },
  emblem: { width: 40, height: 40, borderRadius: 20, backgroundColor: primary },
  removeButton: {
    position: 'absolute',
    top: -12,
    right: -12,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: colors.secondaryText,
  },
  sideLabel: { fontSize: 14, lineHeight: 20, textAlign: 'center', color: colors.secondaryText },
  card: { padding: 16, gap: 12, borderRadius: 12, backgroundColor: colors.card },
  heading: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  row: { flexDirection: 'row', gap: 12 },
  photoColumn: { flex: 1, maxWidth: '50%', gap: 6 },
  thumbnail: { aspectRatio: 1.63, borderRadius: 6 },
}));
