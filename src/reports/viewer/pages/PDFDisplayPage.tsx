import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { View } from 'react-native';
import { removeFile } from '../../../trelliskit/device/files';
import { PdfPage } from '../../../trelliskit/device/pdfPage';
import { FormGroup, FormPage, FormRow, SubmitButton } from '../../../trelliskit/form';
import { useHostEvent } from '../../../trelliskit/host/useHostEvent';
import { useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { EmptyView } from '../../../trelliskit/screens/states';
import { useBottomInset } from '../../../trelliskit/views';

/**
 * Shows a downloaded PDF report. If the PDF is locked, the screen asks for the password, which is the last six
 * characters of the patient's ID number.
 */
export function PDFDisplayPage({ route }: ScreenProps<'PDFDisplayPage'>) {
  const navigation = useNavigation();
  const { filePath } = route.params;
  const bottomInset = useBottomInset();
  const [passwordInput, setPasswordInput] = useState('');
  const [password, setPassword] = useState('');
  const [pdfState, setPdfState] = useState<'open' | 'locked' | 'failed'>('open');
  /** The password with its X, the last character of some ID numbers, in the other letter case. */
  const otherCasePassword =
    passwordInput === passwordInput.toUpperCase() ? passwordInput.toLowerCase() : passwordInput.toUpperCase();
  useHeader({ title: 'PDF' });
  useHostEvent('onConcel', navigation.goBack);

  if (pdfState === 'failed') return <EmptyView title="文件无法打开，请重新下载" />;
  if (pdfState === 'locked') {
    const submitPassword = () => {
      setPassword(passwordInput);
      setPdfState('open');
    };
    return (
      <FormPage footer={<SubmitButton text="打开" onPress={submitPassword} />}>
        <FormGroup error={password ? '密码错误，请重新输入' : undefined}>
          <FormRow
            label="密码"
            value={passwordInput}
            onChange={setPasswordInput}
            placeholder="身份证号码后6位"
            maxLength={6}
            secureTextEntry
          />
        </FormGroup>
      </FormPage>
    );
  }
  const retryOrAskForPassword = () => {
    if (password === otherCasePassword) setPdfState('locked');
    else setPassword(otherCasePassword);
  };
  return (
    <View style={{ flex: 1, paddingBottom: bottomInset }}>
      <PdfPage
        key={password}
        fileName={filePath}
        password={password}
        onWrongPassword={retryOrAskForPassword}
        onError={() => {
          removeFile(filePath); // so that the PDF can be downloaded again
          setPdfState('failed');
        }}
      />
    </View>
  );
}
