import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { FeedbackQuestion, FeedbackQuestionDetail, QuestionCategory } from './feedback/question';

export { accountEndpoints, feedbackEndpoints } from './endpoints';
export { isFormFirstScreen } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The feedback start page. */
    RootPage: undefined;
    QuestionListPage: { listItem: QuestionCategory };
    ImageQueryViewPage: { item: { uri: string } };
    CreateProblemPage: undefined;
    /** The confirmation shown after a question or reply has been sent. */
    CommitFeedBackPage: { commitdata: { orderNo: string } };
    HistoryProblemPage: undefined;
    FeedBackDetailPage: { item: FeedbackQuestion };
    ContinueReplyPage: { item: FeedbackQuestionDetail };

    MyAccountPage: undefined;
    ModifyPhonePage: undefined;
    ModifyPasswordPage: undefined;
    LogoffAccountNoticePage: undefined;
    CheckAccountIdentityPage: undefined;
  }
}

const feedbackScreen = lazyScreens(() => import('./feedback/screens'));

/** The feedback screens shared by all services that offer feedback. */
export const feedbackRoutes = {
  RootPage: lazyScreens(() => import('./feedback/RootPage'))('RootPage'),
  CreateProblemPage: feedbackScreen('CreateProblemPage'),
  HistoryProblemPage: feedbackScreen('HistoryProblemPage'),
  CommitFeedBackPage: feedbackScreen('CommitFeedBackPage'),
  FeedBackDetailPage: feedbackScreen('FeedBackDetailPage'),
  ContinueReplyPage: feedbackScreen('ContinueReplyPage'),
} satisfies Routes;

/** Extra screens for the standalone feedback service, `MyFeedBack`. Other services don't include these screens. */
export const standaloneFeedbackRoutes = {
  QuestionListPage: feedbackScreen('QuestionListPage'),
  ImageQueryViewPage: feedbackScreen('ImageQueryViewPage'),
} satisfies Routes;

const accountScreen = lazyScreens(() => import('./settings/screens'));

/** The screens for changing the phone number or password, signing out and closing the account. */
export const accountRoutes = {
  MyAccountPage: lazyScreens(() => import('./settings/MyAccountPage'))('MyAccountPage'),
  ModifyPhonePage: accountScreen('ModifyPhonePage'),
  ModifyPasswordPage: accountScreen('ModifyPasswordPage'),
  LogoffAccountNoticePage: accountScreen('LogoffAccountNoticePage'),
  CheckAccountIdentityPage: accountScreen('CheckAccountIdentityPage'),
} satisfies Routes;
