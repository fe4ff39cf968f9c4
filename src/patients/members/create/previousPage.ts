/** Where a new member is created from. */
export const PreviousPage = {
  MemberList: 0,
  SelectConsultMember: 1,
  /** The host has opened the form alone, by its other name. */
  Host: 2,
} as const;
