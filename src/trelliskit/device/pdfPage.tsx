import { StyleSheet } from 'react-native';
import Pdf from 'react-native-pdf';
import { fileAddress } from './files';

export interface PdfPageProps {
  /** The PDF's path, relative to the app's folder of saved files (see `fileAddress`). */
  file: string;
  password: string;
  /** Called when the password doesn't open the file. */
  locked(): void;
  failed(): void;
}

export const PdfPage = ({ file, password, locked, failed }: PdfPageProps) => (
  <Pdf
    source={{ uri: fileAddress(file) }}
    password={password}
    onError={error => (/password/i.test(String(error)) ? locked() : failed())}
    style={styles.page}
  />
);

const styles = StyleSheet.create({ page: { flex: 1 } });
