/** Under which the rows of a live rail are kept. */
export const getLiveDataKey = ({
  sectionNavigation,
  classification,
}: {
  sectionNavigation?: string | null;
  classification?: string | null;
}): string | null | undefined => sectionNavigation || classification;
