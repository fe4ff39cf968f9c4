import { StyleSheet } from 'react-native';
import Pdf from 'react-native-pdf';
import { fileUrlOf } from './files';

export interface PdfPageProps {
  /** The PDF's path, relative to the app's folder of saved files (see `fileUrlOf`). */
  fileName: string;
  password: string;
  /** Also called if the file needs a password and `password` is empty. */
  onWrongPassword(): void;
  onError(): void;
}

export const PdfPage = ({ fileName, password, onWrongPassword, onError }: PdfPageProps) => (
  <Pdf
    source={{ uri: fileUrlOf(fileName) }}
    password={password}
    onError={error => (/password/i.test(String(error)) ? onWrongPassword() : onError())}
    style={styles.page}
  />
);

const styles = StyleSheet.create({ page: { flex: 1 } });
