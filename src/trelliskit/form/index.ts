export {
  Field,
  type FieldError,
  FormGroup,
  FormPage,
  SubmitButton,
  useFormErrors,
  type ValidationCheck,
} from './page';
export { ChoiceRow, FormRow, Label, MoreRow, SwitchRow, YesNoRow } from './rows';
export { SelectableRow } from './selectionMarks';
