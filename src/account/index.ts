import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { CommonClass, FeedbackQuestion, FeedbackQuestionDetail } from './feedback/question';

export { accountEndpoints, feedbackEndpoints } from './endpoints';
export { startsWithForm } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** Where questions to the hospital begin. */
    RootPage: undefined;
    QuestionListPage: { listItem: CommonClass };
    ImageQueryViewPage: { item: { uri: string } };
    CreateProblemPage: undefined;
    /** A question or a reply has been sent. */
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

const question = screensOf(() => import('./feedback/screens'));

/** Questions to the hospital, wherever they are asked. */
export const feedbackRoutes = {
  RootPage: screensOf(() => import('./feedback/RootPage'))('RootPage'),
  CreateProblemPage: question('CreateProblemPage'),
  HistoryProblemPage: question('HistoryProblemPage'),
  CommitFeedBackPage: question('CommitFeedBackPage'),
  FeedBackDetailPage: question('FeedBackDetailPage'),
  ContinueReplyPage: question('ContinueReplyPage'),
} satisfies Routes;

/** What only the feedback service itself has. */
export const ownFeedbackRoutes = {
  QuestionListPage: question('QuestionListPage'),
  ImageQueryViewPage: question('ImageQueryViewPage'),
} satisfies Routes;

const own = screensOf(() => import('./sign-in/screens'));

/** The account's phone number and password, and ways to leave it. */
export const accountRoutes = {
  MyAccountPage: screensOf(() => import('./sign-in/MyAccountPage'))('MyAccountPage'),
  ModifyPhonePage: own('ModifyPhonePage'),
  ModifyPasswordPage: own('ModifyPasswordPage'),
  LogoffAccountNoticePage: own('LogoffAccountNoticePage'),
  CheckAccountIdentityPage: own('CheckAccountIdentityPage'),
} satisfies Routes;
