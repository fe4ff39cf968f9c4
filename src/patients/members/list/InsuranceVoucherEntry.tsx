import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { Button } from '../../../trelliskit/views';
import { LiveDetectTools } from '../../../trelliskit/with-host/liveDetect';
import type { MemberInfo } from '../member';

/**
 * A button that opens the member's medical insurance voucher. The host shows the voucher after a face liveness check.
 */
export function InsuranceVoucherEntry({ member }: { member: MemberInfo }) {
  const { service, launchText, busy } = useService();
  const { pid, name: userName, idNo, idType } = member;
  const phoneNumber = launchText('mobile');
  const openVoucher = useSubmit(() =>
    busy(() =>
      LiveDetectTools.getConfigAndFaceLiveDetect(service, { pid, userName, idNo, idType, phoneNumber }),
    ),
  );
  return <Button text="医保电子凭证" onPress={openVoucher} />;
}
