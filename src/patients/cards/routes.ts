import { screensOf } from '../../trelliskit/screens/later';

// The member list stands before all of them.
const screen = screensOf(() => import('./screens'));

/** The screens on which a card is bound. */
export const cardRoutes = {
  CardList: screen('CardList'),
  SeleHos: screen('SeleHos'),
  OrdinaryCard: screen('OrdinaryCard'),
  IdCard: screen('IdCard'),
  HealthCodeCard: screen('HealthCodeCard'),
  ScanQueryCode: screen('ScanQueryCode'),
  HelpToCard: screen('HelpToCard'),
  NumVerifi: screen('NumVerifi'),
  VerifyIdentityPage: screen('VerifyIdentityPage'),
  QuestionTwoPage: screen('QuestionTwoPage'),
  VerifyMobileDUNAKPage: screen('VerifyMobileDUNAKPage'),
};
