export { Choice } from './marks';
export { type Check, Field, type FieldError, FormGroup, FormPage, SubmitButton, useFormErrors } from './page';
export { ChoiceRow, FormRow, Label, MoreRow, SwitchRow, YesNoRow } from './rows';
