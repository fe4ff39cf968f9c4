import type { ComponentType } from 'react';
import { later } from '../trelliskit/later';

// The member list stands before all of them: their code is loaded when the first one opens.
const screen = (name: keyof typeof import('./screens')) =>
  later(async () => (await import('./screens'))[name] as ComponentType<object>);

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
