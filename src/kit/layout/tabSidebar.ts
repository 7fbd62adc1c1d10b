/** Whether the tabs stand at the side rather than below: never so far, on any screen. */
export const useIsTabSidebar = () => false;
