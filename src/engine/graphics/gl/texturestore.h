// Brings textures to the graphics card: what is new, then what changed.
#pragma once
#include <memory>

#include "engine/graphics/gl/cardobject.h"
#include "engine/graphics/gl/rendertarget.h"
#include "engine/graphics/texture.h"

namespace engine {

// One of the two: a camera draws into the target.
struct CardTexture {
  CardObject object;
  std::unique_ptr<RenderTarget> target;
};

class TextureStore {
 public:
  TextureStore(CardObjects& objects, int samples);

  // To the active texture unit; white without a texture.
  void Bind(Texture* texture);
  RenderTarget& TargetOf(Texture& texture);

 private:
  // False when it was never here, or belongs to another renderer.
  bool Holds(const Texture& texture) const;
  void Upload(Texture& texture);
  void UploadRows(const Picture& picture, int from, int rows);

  CardObjects& objects_;
  int samples_;
  std::vector<uint8_t> rows_;
  Texture white_;
};

}  // namespace engine
