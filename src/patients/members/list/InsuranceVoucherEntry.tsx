import { LiveDetectTools } from '../../../trelliskit/names/liveDetect';
import { busy } from '../../../trelliskit/overlay';
import { useSubmit } from '../../../trelliskit/screens/hooks';
import { launchText } from '../../../trelliskit/session';
import { Button } from '../../../trelliskit/views';
import type { MemberInfo } from '../member';

/** The member's medical-insurance voucher, which the host shows after it has seen a living face. */
export function InsuranceVoucherEntry({ member }: { member: MemberInfo }) {
  const { pid, name: userName, idNo, idType } = member;
  const phoneNumber = launchText('mobile');
  const open = useSubmit(() =>
    busy(() => LiveDetectTools.getConfigAndFaceLiveDetect({ pid, userName, idNo, idType, phoneNumber })),
  );
  return <Button text="医保电子凭证" press={open} />;
}
