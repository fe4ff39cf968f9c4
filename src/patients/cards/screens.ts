import { CardForm } from './form/CardForm';

export { CardList } from './catalogue/CardList';
export { SeleHos } from './catalogue/SeleHos';
export { HelpToCard } from './HelpToCard';
export { ScanQueryCode } from './ScanQueryCode';
export { NumVerifi } from './verification/NumVerifi';
export { QuestionTwoPage } from './verification/QuestionTwoPage';
export { VerifyIdentityPage } from './verification/VerifyIdentityPage';
export { VerifyMobileDUNAKPage } from './verification/VerifyMobileDUNAKPage';
export { CardForm as OrdinaryCard, CardForm as IdCard, CardForm as HealthCodeCard };
