import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getPropertyFromObject } from '../foundation/objects';
import { AspectRatioConstants, type Stylesheet } from '../foundation/documents/StylesheetService';
import { Colors } from '../ui/Colors';
import { isAndroid } from '../host/platform';

type Name = string | null | undefined;
type ClassificationStyle = NonNullable<Stylesheet['classifications']>[string];

const entryOf = <Entry>(table: Record<string, Entry> | undefined, name: Name): Entry | undefined =>
  table && name ? getPropertyFromObject(table, name) : undefined;

const styleOf = (classification: Name) =>
  entryOf(getConfigValue(ConfigConstants.STYLESHEET)?.classifications, classification);

export const shouldShowAddToCalendar = (classification: Name): boolean =>
  Boolean(styleOf(classification)?.shouldShowAddToCalendar);

export const pdpPosterImageOrientation = (classification: Name): string | null =>
  styleOf(classification)?.pdpPosterImageOrientation ?? null;

export const getAspectRatio = (
  classification: Name,
  key: Extract<keyof ClassificationStyle, `${string}AspectRatio`>,
): string => styleOf(classification)?.[key] ?? AspectRatioConstants.DEFAULT_ASPECT_RATIO;

/** The layout of a section's live page. */
export const getLiveTemplate = (sectionNavigation: Name): string | null =>
  entryOf(getConfigValue(ConfigConstants.STYLESHEET)?.sectionNavigations, sectionNavigation)?.watchLiveGridLayout ??
  null;

type Shadow = { width?: number; height?: number; radius?: number; color?: string; opacity?: number };

export const boxShadowStyles = ({
  width = 0,
  height = 2,
  radius = 4,
  color = Colors.BLACK,
  opacity = 0.5,
}: Shadow = {}) =>
  isAndroid()
    ? { elevation: height }
    : { shadowOffset: { width, height }, shadowRadius: radius, shadowColor: color, shadowOpacity: opacity };
