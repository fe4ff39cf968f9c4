import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { CommonClass, FeedbackQuestion, FeedbackQuestionDetail } from './feedback/question';

export { accountEndpoints, feedbackEndpoints } from './endpoints';
export { startsWithForm } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The feedback start page. */
    RootPage: undefined;
    QuestionListPage: { listItem: CommonClass };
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

const question = lazyScreens(() => import('./feedback/screens'));

/** The feedback screens shared by all services that offer feedback. */
export const feedbackRoutes = {
  RootPage: lazyScreens(() => import('./feedback/RootPage'))('RootPage'),
  CreateProblemPage: question('CreateProblemPage'),
  HistoryProblemPage: question('HistoryProblemPage'),
  CommitFeedBackPage: question('CommitFeedBackPage'),
  FeedBackDetailPage: question('FeedBackDetailPage'),
  ContinueReplyPage: question('ContinueReplyPage'),
} satisfies Routes;

/** Extra screens for the standalone feedback service, `MyFeedBack`. Other services don't include these screens. */
export const ownFeedbackRoutes = {
  QuestionListPage: question('QuestionListPage'),
  ImageQueryViewPage: question('ImageQueryViewPage'),
} satisfies Routes;

const own = lazyScreens(() => import('./sign-in/screens'));

/** The screens for changing the phone number or password, signing out and closing the account. */
export const accountRoutes = {
  MyAccountPage: lazyScreens(() => import('./sign-in/MyAccountPage'))('MyAccountPage'),
  ModifyPhonePage: own('ModifyPhonePage'),
  ModifyPasswordPage: own('ModifyPasswordPage'),
  LogoffAccountNoticePage: own('LogoffAccountNoticePage'),
  CheckAccountIdentityPage: own('CheckAccountIdentityPage'),
} satisfies Routes;
