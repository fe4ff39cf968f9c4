export { CommitFeedBackPage } from './CommitFeedBackPage';
export { ContinueReplyPage } from './ContinueReplyPage';
export { CreateProblemPage } from './CreateProblemPage';
export { FeedBackDetailPage } from './FeedBackDetailPage';
export { HistoryProblemPage } from './HistoryProblemPage';
export { QuestionListPage } from './QuestionListPage';
export { RootPage } from './RootPage';
