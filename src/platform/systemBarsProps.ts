export type SystemBarsProps = {
  /** What is drawn in them: light on a dark ground, or dark on a light one. */
  ink: 'light' | 'dark';
  /** The one below the app stays as it is. */
  onlyAbove?: boolean;
};
