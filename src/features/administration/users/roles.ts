/** Whether people of this role belong to units, and not just to the building. */
export const takesUnits = (role?: string) => role === 'OWNER' || role === 'RESIDENT';
