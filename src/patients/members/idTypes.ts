import { useRef } from 'react';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { listOf } from '../../trelliskit/rules/json';
import { type Service, useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { members } from '../operations';
import { hasOwnIdTypes } from '../rules';
import { idTypeName } from './member';

interface IdTypeChoice {
  idType: string;
  idTypeName: string;
}

interface SentType {
  credentialsType?: string | number;
  credentialsTypeName?: string;
  certificateCode?: string | number;
  certificateName?: string;
  certificateCustomName?: string;
}

/** The default ID document types. They are used when the hospital's own list is empty or has not loaded. */
const usualTypes: readonly IdTypeChoice[] = ['1', '4', '7', '8', '9', '2', '5', '3', '10', '11'].map(
  idType => ({ idType, idTypeName: idTypeName(idType).trim() }),
);

async function loadIdTypes({ service, launch, call, showError }: Service): Promise<readonly IdTypeChoice[]> {
  const parse = listOf<SentType>;
  const result = hasOwnIdTypes(service)
    ? await call(members.GetCredentials, {}, { parse })
    : await call(members.gethospitalcertificatetype, { appCode: launch.app }, { parse });
  if (!result.ok) {
    if (result.message) showError(result);
    return usualTypes;
  }
  if (!result.data?.length) return usualTypes;
  return result.data.map(sent => ({
    idType: String(sent.credentialsType ?? sent.certificateCode),
    idTypeName: sent.credentialsTypeName || sent.certificateCustomName || sent.certificateName || '',
  }));
}

/**
 * Returns a function that opens a picker for the ID document type. The hook loads the hospital's list of document types
 * when the screen mounts.
 */
export function useIdTypePicker(): (idType?: string) => Promise<IdTypeChoice | undefined> {
  const service = useService();
  const types = useRef(usualTypes);
  useMount(() => {
    loadIdTypes(service).then(loaded => {
      types.current = loaded;
    });
    return undefined;
  });
  return idType => {
    const options = types.current.map(value => ({ value, label: value.idTypeName }));
    const selected = types.current.find(type => type.idType === idType);
    return pickOption(service, options, selected, '证件类型');
  };
}
