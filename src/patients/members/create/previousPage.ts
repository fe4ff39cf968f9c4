/** Where a new member is created from. */
export const PreviousPage = { MemberList: 0, SelectConsultMember: 1 } as const;
