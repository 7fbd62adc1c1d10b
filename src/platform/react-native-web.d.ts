/**
 * Gives types to internal modules of react-native-web that are imported by path. The type checker
 * takes these shapes on faith: it won't notice if the library moves or changes them.
 */
declare module 'react-native-web/dist/exports/InteractionManager' {
  const InteractionManager: { setDeadline: (ms: number) => void };
  export default InteractionManager;
}

declare module 'react-native-web/dist/exports/Text' {
  type Render = (props: { children?: unknown }, ref: unknown) => unknown;
  const Text: { render: Render };
  export default Text;
}

declare module 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext' {
  export const VirtualizedListContextResetter: (props: {
    children: import('react').ReactNode;
  }) => import('react').ReactNode;
}
