import { type Fields, isSameValue } from '../rules/json';
import { isOutcomeUnknown, type Result, SILENT_FAILURE } from '../rules/result';
import type { Service } from '../service';
import type { Operation } from '../service/endpoints';
import type { CallOptions, ParseOptions } from '.';
import { changes } from './changes';

export interface SendOptions<T> {
  /** Marks a change to the user's favourite doctors. Loads with `ignoresChanges: 'favourites'` skip the reload. */
  isFavouriteChange?: boolean;
  /** The text of the loading indicator shown during the request. */
  text?: string;
  /**
   * Opens the screen where a newly created record would appear. Set this option for requests that create a record. If
   * the submission gets no response, `send` asks the user to check that screen before submitting again.
   */
  openList?(): unknown;
  /**
   * Asks the platform whether it stored a submission that got no response. An alternative to `openList`.
   * - If the submission was stored, return `ok: true` with the submission's result as `data`.
   * - If it was not stored, return `ok: true` without `data`.
   * `send` calls `findSaved` when the user chooses to check the submission, and before submitting again.
   */
  findSaved?(): Promise<Result<T>>;
  /** What the user entered, to tell whether it has changed since a submission that got no response. */
  input?: unknown;
  /**
   * Tells the user how to change what an earlier submission has stored, such as "如需更改请到医院办理。" (to change it, go to the
   * hospital). `send` shows this text if `findSaved` finds that submission, but the user has changed the form since
   * then, because those changes are not saved.
   */
  howToChange?: string;
  /**
   * Called once the submission is known to have succeeded, either from the response or from `findSaved`. Use this
   * callback to notify the host, because it runs even if the user has switched to a different service.
   */
  onSuccess?(data?: T): void;
}

/**
 * Sends a write request to the platform, for example `send(orderOperations.Cancelorder, { recipeOrderId })`. Use `send`
 * rather than `call` for write requests. A loading indicator blocks the UI until the request ends. Whatever the
 * outcome, `send` then tells the screens that their data may be stale.
 */
export type Send = {
  <T>(operation: Operation, fields: Fields, options: ParseOptions<T> & SendOptions<T>): Promise<Result<T>>;
  (
    operation: Operation,
    fields: Fields,
    options?: CallOptions & SendOptions<unknown>,
  ): Promise<Result<unknown>>;
};

const MAYBE_SAVED_MESSAGE = '没有收到结果，可能已经生效，请先核对';
const CHECK_FIRST_MESSAGE = '没有收到提交结果，可能已经提交成功。请先查看，以免重复提交。';
const CHECK_EARLIER_MESSAGE = '上一次提交没有收到结果，可能已经提交成功。请先查看，以免重复提交。';
const CHANGES_NOT_SAVED_MESSAGE = '上一次提交已成功，但之后的修改没有保存，';
const NOT_SAVED_MESSAGE = '还没有提交成功，请重新提交';

/**
 * Remembers submissions that got no readable response, so that `send` can avoid duplicates: the platform may have
 * stored them anyway. Only submissions with an `openList` or `findSaved` option are added. Each key consists of the
 * account ID, the request's URL and the family member's ID, and each value is the `input` option. The map is global, so
 * that reopening the service doesn't clear it.
 */
const unverifiedSubmissions = new Map<string, unknown>();

/**
 * The result of checking whether the platform stored a submission that got no response:
 * - 'stored': the submission was stored.
 * - 'missing': the submission was not stored.
 * - 'unknown': the `findSaved` callback failed or was not supplied.
 */
type SubmissionSearchResult<T> = { status: 'stored' | 'unknown'; result: Result<T> } | { status: 'missing' };

export const createSend =
  (service: Service): Send =>
  async <T>(
    operation: Operation,
    fields: Fields,
    options: CallOptions & Partial<ParseOptions<T>> & SendOptions<T> = {},
  ): Promise<Result<T>> => {
    const { text = '正在提交', openList, findSaved, onSuccess, isFavouriteChange, ...otherOptions } = options;
    const { input, howToChange, ...callOptions } = otherOptions;
    const { launch, call, showDialog, busy, toast, unconfirmedRouteKeys, focusedRouteKey = '' } = service;
    const endpoint = operation(service);
    const submissionKey = [launch.userId, endpoint.url, fields.pid].join(' ');
    const clearWarnings = () => {
      unverifiedSubmissions.delete(submissionKey);
      unconfirmedRouteKeys.delete(focusedRouteKey);
    };
    const openListToCheck = () => {
      service.onLoadSuccess = () => {
        service.onLoadSuccess = undefined;
        unverifiedSubmissions.delete(submissionKey);
      };
      openList?.();
      return SILENT_FAILURE;
    };
    const findSubmission = async (): Promise<SubmissionSearchResult<T>> => {
      const result = findSaved ? await busy(findSaved()) : SILENT_FAILURE;
      if (!result.ok) return { status: 'unknown', result };
      if (result.data === undefined) return { status: 'missing' };
      const isChanged = !isSameValue(unverifiedSubmissions.get(submissionKey), input);
      clearWarnings();
      onSuccess?.(result.data);
      changes.notify();
      if (howToChange && isChanged)
        await showDialog({ text: CHANGES_NOT_SAVED_MESSAGE + howToChange, buttons: ['知道了'] });
      return { status: 'stored', result };
    };

    if ((openList || findSaved) && unverifiedSubmissions.has(submissionKey)) {
      const earlierSearchResult = await findSubmission();
      if (earlierSearchResult.status === 'stored') return earlierSearchResult.result;
      if (earlierSearchResult.status === 'unknown') {
        const buttonIndex = await showDialog({
          text: CHECK_EARLIER_MESSAGE,
          buttons: ['仍然提交', '去查看'],
        });
        if (buttonIndex === 1) {
          if (!findSaved) return openListToCheck();
          // Start over only if the search got no response: `send` then searches again, and submits if nothing was
          // stored. Otherwise return the search's failure, so that the user learns the reason instead of seeing the
          // same question again.
          if (!isOutcomeUnknown(earlierSearchResult.result)) return earlierSearchResult.result;
          return createSend(service)(operation, fields, options as ParseOptions<T>);
        }
        if (buttonIndex !== 0) return SILENT_FAILURE;
      }
    }

    const request = call(endpoint, fields, { ...callOptions, isWrite: true } as ParseOptions<T>).then(
      result => {
        if (result.ok) onSuccess?.(result.data);
        return result;
      },
    );
    const result = await busy(() => changes.track(request, isFavouriteChange), text);
    if (!isOutcomeUnknown(result)) {
      clearWarnings();
      return result;
    }
    unconfirmedRouteKeys.add(focusedRouteKey);
    if (!openList && !findSaved) return { ...result, message: MAYBE_SAVED_MESSAGE };
    unverifiedSubmissions.set(submissionKey, input);
    if ((await showDialog({ text: CHECK_FIRST_MESSAGE, buttons: ['留在本页', '去查看'] })) !== 1)
      return SILENT_FAILURE;
    if (!findSaved) return openListToCheck();
    const searchResult = await findSubmission();
    if (searchResult.status !== 'missing') return searchResult.result;
    toast(NOT_SAVED_MESSAGE);
    return SILENT_FAILURE;
  };
