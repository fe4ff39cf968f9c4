import { useRef } from 'react';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { useService } from '../../trelliskit/service';
import { feedbackOperations } from '../operations';
import { parseCategories, type QuestionCategory } from './question';

/**
 * Returns a function that opens the question category picker. The function requests the categories on first use and
 * caches them. An empty list is not cached.
 */
export function useCategoryPicker() {
  const { service, launch, call, showError, busy, toast } = useService();
  const categories = useRef<QuestionCategory[]>([]);
  return async (selected?: QuestionCategory): Promise<QuestionCategory | undefined> => {
    if (!categories.current.length) {
      const { app: appCode, hospitalNo } = launch;
      const result = await busy(
        call(feedbackOperations.QuestionType, { appCode, hospitalNo }, { parse: parseCategories }),
      );
      if (!result.ok) {
        showError(result);
        return undefined;
      }
      categories.current = result.data ?? [];
    }
    if (!categories.current.length) {
      toast('暂无问题类别');
      return undefined;
    }
    const options = categories.current.map(value => ({ value, label: value.className }));
    return pickOption(service, options, selected, '问题类别');
  };
}
