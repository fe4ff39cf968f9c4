import Geolocation from '@react-native-community/geolocation';

export const geolocation: Pick<typeof Geolocation, 'getCurrentPosition'> | undefined = Geolocation;
