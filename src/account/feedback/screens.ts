export { CommitFeedBackPage } from './CommitFeedBackPage';
export { ContinueReplyPage } from './ContinueReplyPage';
export { CreateProblemPage } from './CreateProblemPage';
export { FeedBackDetailPage } from './FeedBackDetailPage';
export { HistoryProblemPage } from './HistoryProblemPage';
export { ImageQueryViewPage } from './ImageQueryViewPage';
export { QuestionListPage } from './QuestionListPage';
