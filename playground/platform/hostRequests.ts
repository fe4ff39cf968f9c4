import type { PlatformHandlers } from './handlers';

/** Platform operations that only the stand-in host calls. */
export const hostRequestHandlers: PlatformHandlers = {
  endpoints: { rows: { FaceChecked: ['/host/facechecked', '1.0.0'], Done: ['/host/done', '1.0.0'] } },
  operations: {
    Done: ({ event }, { externalEvents }) => {
      externalEvents.add(String(event));
      return '';
    },
    FaceChecked: ({ recordId, passed }, { faceChecks }) => {
      const check = faceChecks[String(recordId)];
      if (check) check.passed = passed === true;
      return '';
    },
  },
};
