/** The places from which the new member form can be opened. */
export const PreviousPage = {
  MemberList: 0,
  /** The member picker of consultations and home nursing, to which the user returns without binding a card. */
  SelectConsultMember: 1,
  /** The host opened the form directly, through the route `CreateNewCounseltantPage`. */
  Host: 2,
} as const;
