import { CardForm } from './form/CardForm';

export { CardList } from './catalogue/CardList';
export { SeleHos } from './catalogue/SeleHos';
export { HelpToCard } from './HelpToCard';
export { NumVerifi } from './proof/NumVerifi';
export { QuestionTwoPage } from './proof/QuestionTwoPage';
export { VerifyIdentityPage } from './proof/VerifyIdentityPage';
export { VerifyMobileDUNAKPage } from './proof/VerifyMobileDUNAKPage';
export { ScanQueryCode } from './ScanQueryCode';
export { CardForm as OrdinaryCard, CardForm as IdCard, CardForm as HealthCodeCard };
