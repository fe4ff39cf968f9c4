export class Refusal {
  constructor(
    readonly errCode: string,
    readonly errMsg: string,
    readonly data?: unknown,
  ) {}
}
/** A failure, as an operation answers it. */
export const refuse = (errMsg: string, errCode = '500', data?: unknown) => new Refusal(errCode, errMsg, data);
