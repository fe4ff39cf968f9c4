/** The places from which the new member form can be opened. */
export const PreviousPage = {
  MemberList: 0,
  SelectConsultMember: 1,
  /** The host opened the form directly, through the route `CreateNewCounseltantPage`. */
  Host: 2,
} as const;
