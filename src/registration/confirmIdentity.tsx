import { StyleSheet } from 'react-native';
import type { Service } from '../trelliskit/service';
import { Text } from '../trelliskit/views/text';
import { usePalette } from '../trelliskit/views/theme';
import { showNotice } from '../trelliskit/web/notice';

interface IdentityProps {
  name: string;
  certificateNumber: string;
  isResidentId: boolean;
}

/**
 * Asks the user to check the patient's name and ID number, and shows the hospital's text (`noticeHtml`) below them.
 * Returns whether the user confirmed them.
 */
export const confirmIdentity = (service: Service, noticeHtml: string, identity: IdentityProps) =>
  showNotice(service, { html: noticeHtml, header: <Identity {...identity} />, buttons: ['取消', '提交'] });

/** Shows the patient's name and ID number in large type, so that the user can spot a mistake before submitting. */
function Identity({ name, certificateNumber, isResidentId }: IdentityProps) {
  const { primary } = usePalette();
  const valueStyle = [styles.identity, { color: primary }];
  return (
    <>
      <Text>患者姓名：</Text>
      <Text style={valueStyle}>{name}</Text>
      {!!certificateNumber && <Text>{isResidentId ? '身份证号：' : '证件号码：'}</Text>}
      {!!certificateNumber && <Text style={valueStyle}>{certificateNumber}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  identity: { marginBottom: 4, fontSize: 19, lineHeight: 27, fontWeight: '600' },
});
