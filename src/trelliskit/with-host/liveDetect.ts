import { deviceOS } from '../device/platform';
import { fieldsOf } from '../rules/json';
import type { Service } from '../service';
import { defineEndpoints, operationsOf } from '../service/endpoints';

const { GetSign } = operationsOf(defineEndpoints({ rows: { GetSign: ['/baseinfo/sign/getsign', '2.0.0'] } }));

const HOSPITAL_CODE = '7302';

interface Person {
  idType?: string;
  idNo?: string;
  pid: string;
  phoneNumber: string;
  userName: string;
}
type Config = Record<string, unknown>;

async function createSignedConfig(
  { call, toast }: Service,
  { pid, idType, idNo, phoneNumber, userName }: Person,
) {
  const personFields = { idType, idNo, loginId: pid, userId: pid, phoneNumber, userName };
  const config: Config = { hospitalCode: HOSPITAL_CODE, ...personFields, timestamp: String(Date.now()) };
  const result = await call(GetSign, { jsonString: JSON.stringify(config) }, { parse: fieldsOf });
  if (result.ok) return { ...config, ...result.data };
  toast('网络错误，请稍后重试');
  return undefined;
}

/** Wrappers for the iOS host's liveness detection module, which checks that a live person is in front of the camera. */
export const LiveDetect = {
  faceLiveDetect: ({ host }: Service, config: Config) =>
    host.modules.RNLiveDetectManager?.faceLiveDetect(config),
  getQRCode: async ({ host }: Service, config: Config) => host.modules.RNLiveDetectManager?.getQRCode(config),
};

/**
 * Functions that ask the host to check that a live person is in front of the camera. Each function first asks the
 * platform to sign the check's configuration.
 */
export const LiveDetectTools = {
  async getConfigAndFaceLiveDetect({ service, host }: Service, person: Person) {
    const config = await createSignedConfig(service, person);
    if (!config) return;
    if (deviceOS === 'ios') LiveDetect.faceLiveDetect(service, config);
    else host.app?.faceLiveDetect?.(JSON.stringify(config));
  },

  /** Calls the host's `getQRCode` function for a liveness check. Returns the result, or `undefined` on failure. */
  async getQRCodeAndFaceLiveDetect({ service, host }: Service, person: Person): Promise<unknown> {
    const config = await createSignedConfig(service, person);
    if (!config) return undefined;
    const request =
      deviceOS === 'ios'
        ? LiveDetect.getQRCode(service, config)
        : host.app?.getQRCode?.(JSON.stringify(config));
    return Promise.resolve(request).catch(() => undefined);
  },
};
