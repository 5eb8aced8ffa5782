export const ClassificationConstants = {
  MOVIES: 'MOVIES',
  ENTERTAINMENT: 'ENTERTAINMENT',
  TVSERIES: 'TVSERIES',
  SPORTS: 'SPORTS',
  KIDS: 'KIDS',
  MEBI: 'MEBI',
  HIGHLIGHTS: 'HIGHLIGHTS',
} as const;
