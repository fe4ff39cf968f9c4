import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { useTimer } from '../../trelliskit/service/hooks';
import { Pager } from '../../trelliskit/views/pager';
import { usePalette } from '../../trelliskit/views/theme';
import { nursingOperations } from '../operations';
import { HomeCarePicture } from './HomeCarePicture';

const parseAds = listParser(recordParser({ picUrl: textOf }));
const PAGE_DURATION = 4000;
const HEIGHT = 132;

/** Shows the platform's banner pictures in an automatic carousel. The space is reserved while the pictures load. */
export function Banner() {
  const { launch, call } = useService();
  const { tint } = usePalette();
  const [page, setPage] = useState(0);
  const { app, hospitalNo, plat } = launch;
  const fields = { app, hospitalNo, locationCode: 'nursing_service_home_banner', appUserType: '1', plat };
  const { data, loading } = useLoad(() => call(nursingOperations.GetAds, fields, { parse: parseAds }), []);
  const pictures = data?.filter(({ picUrl }) => picUrl) ?? [];
  useTimer(
    () => setPage((page + 1) % pictures.length),
    pictures.length > 1 ? PAGE_DURATION : undefined,
    page,
  );
  return (
    <View style={[styles.banner, { backgroundColor: tint }]}>
      {pictures.length ? (
        <Pager page={page} onPageChange={setPage}>
          {pictures.map(({ picUrl }) => (
            <Image key={picUrl} source={{ uri: picUrl }} style={styles.picture} />
          ))}
        </Pager>
      ) : (
        !loading && <HomeCarePicture height={HEIGHT} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    height: HEIGHT,
    borderRadius: 12,
    overflow: 'hidden',
  },
  picture: { width: '100%', height: HEIGHT },
});
