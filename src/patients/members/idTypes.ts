import { useRef } from 'react';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { listOf } from '../../trelliskit/rules/json';
import { type Service, useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { memberOperations } from '../operations';
import { usesGetCredentials } from '../rules';
import { idTypeNameOf } from './member';

interface IdTypeOption {
  idType: string;
  idTypeName: string;
}

interface RawIdType {
  credentialsType?: string | number;
  credentialsTypeName?: string;
  certificateCode?: string | number;
  certificateName?: string;
  certificateCustomName?: string;
}

/** The default ID document types. They are used when the hospital's own list is empty or has not loaded. */
const defaultIdTypes: readonly IdTypeOption[] = ['1', '4', '7', '8', '9', '2', '5', '3', '10', '11'].map(
  idType => ({ idType, idTypeName: idTypeNameOf(idType).trim() }),
);

async function loadIdTypes({ service, launch, call, showError }: Service): Promise<readonly IdTypeOption[]> {
  const parse = listOf<RawIdType>;
  const result = usesGetCredentials(service)
    ? await call(memberOperations.GetCredentials, {}, { parse })
    : await call(memberOperations.gethospitalcertificatetype, { appCode: launch.app }, { parse });
  if (!result.ok) {
    if (result.message) showError(result);
    return defaultIdTypes;
  }
  if (!result.data?.length) return defaultIdTypes;
  return result.data.map(raw => ({
    idType: String(raw.credentialsType ?? raw.certificateCode),
    idTypeName: raw.credentialsTypeName || raw.certificateCustomName || raw.certificateName || '',
  }));
}

/**
 * Returns a function that opens a picker for the ID document type. The hook loads the hospital's list of document types
 * when the screen mounts.
 */
export function useIdTypePicker(): (idType?: string) => Promise<IdTypeOption | undefined> {
  const service = useService();
  const idTypes = useRef(defaultIdTypes);
  useMount(() => {
    loadIdTypes(service).then(loadedTypes => {
      idTypes.current = loadedTypes;
    });
    return undefined;
  });
  return idType => {
    const options = idTypes.current.map(value => ({ value, label: value.idTypeName }));
    const selectedType = idTypes.current.find(type => type.idType === idType);
    return pickOption(service, options, selectedType, '证件类型');
  };
}
