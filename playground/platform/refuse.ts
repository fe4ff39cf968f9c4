export class Refusal {
  constructor(
    readonly errCode: string,
    readonly errMsg: string,
    readonly data?: unknown,
  ) {}
}
/** Creates an error response for a handler to return. */
export const refuse = (errMsg: string, errCode = '500', data?: unknown) => new Refusal(errCode, errMsg, data);
