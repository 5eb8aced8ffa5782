import { requestNode } from '../../catalogue/client/HexoService';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import { getNestedPropOrNull, type Path } from '../../foundation/objects';
import { isValidUri } from '../../foundation/texts';

/** The film behind the welcome, and the picture that stands in for it. */
export async function fetchImmersive() {
  const document = await requestNode(getHexoConfig().HEXO_WELCOME_SCREEN_VIDEO);
  const addressAt = (path: Path) => {
    const address = getNestedPropOrNull(document, path);
    return isValidUri(address) ? address : null;
  };
  return {
    immersiveVideoUrl: addressAt([0, 'transcodes', 0, 'url']),
    immersiveFallbackImageUrl: addressAt([0, 'imageUrl']),
  };
}
