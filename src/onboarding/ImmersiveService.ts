import { requestNode } from '../catalogue/client/HexoService';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { getNestedPropOrNull } from '../foundation/objects';

/** The film behind the welcome, and the picture that stands in for it. */
export async function fetchImmersive() {
  const document = await requestNode(getHexoConfig().HEXO_WELCOME_SCREEN_VIDEO);
  return {
    immersiveVideoUrl: getNestedPropOrNull<string>(document, [0, 'transcodes', 0, 'url']),
    immersiveFallbackImageUrl: getNestedPropOrNull<string>(document, [0, 'imageUrl']),
  };
}
