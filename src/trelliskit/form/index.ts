export { Choice } from './marks';
export { type Check, type Fault, Field, FormGroup, FormPage, NextStep, useFaults } from './page';
export { ChoiceRow, FormRow, Label, MoreRow, SwitchRow, YesNoRow } from './rows';
