/*
 * Creates OpenGL textures when they are first bound and later uploads just the rows that changed.
 * Bind() asks Holds() whether this renderer already has the texture, then goes through Upload()
 * for a new one or UploadRows() for changes. Textures that a camera draws into take another path:
 * TargetOf() gives them a RenderTarget, whose texture is bound instead.
 */
#include "engine/graphics/gl/texturestore.h"

namespace engine {
namespace {

Picture WhitePixel() {
  Picture picture(1, 1);
  picture.pixels.assign(4, 255);
  return picture;
}

}  // namespace

TextureStore::TextureStore(CardObjects& objects, int samples)
    : objects_(objects), samples_(samples), white_(WhitePixel()) {}

bool TextureStore::Holds(const Texture& texture) const {
  const CardTexture* card = texture.card_.get();
  return card && objects_.Made(card->target ? card->target->Texture() : card->object);
}

// A texture without an image binds one white pixel, which leaves colours as they are when
// multiplied.
void TextureStore::Bind(Texture* texture) {
  if (!texture) texture = &white_;
  // The content of a target comes from drawing, so no pixels are uploaded for it.
  if (texture->IsTarget()) {
    glBindTexture(GL_TEXTURE_2D, TargetOf(*texture).Texture().Name());
    return;
  }
  // Asked before card_ is set, because afterwards the answer would be different.
  const bool isNew = !Holds(*texture);
  if (isNew) {
    texture->card_ = std::make_shared<CardTexture>();
    texture->card_->object = objects_.Create(CardKind::TEXTURE);
  }
  glBindTexture(GL_TEXTURE_2D, texture->card_->object.Name());
  if (isNew)
    Upload(*texture);
  else if (texture->changedRows_ > 0)
    UploadRows(texture->Pixels(), texture->changedFrom_, texture->changedRows_);
  // The smaller levels are made from level 0, so this has to follow the upload.
  if ((isNew || texture->changedRows_ > 0) && texture->GetFilter() == Texture::Filter::MIPMAPS)
    glGenerateMipmap(GL_TEXTURE_2D);
  texture->changedRows_ = 0;
}

void TextureStore::Upload(Texture& texture) {
  const GLint wrap = texture.Repeats() ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  const GLint magnified = texture.GetFilter() == Texture::Filter::NEAREST ? GL_NEAREST : GL_LINEAR;
  // Mipmaps serve only for reduction; OpenGL accepts no mipmap filter for magnification.
  const GLint reduced = texture.GetFilter() == Texture::Filter::MIPMAPS ? GL_LINEAR_MIPMAP_LINEAR : magnified;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, magnified);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, reduced);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  // Reserves the storage only; UploadRows() fills it, so first and later uploads convert pixels
  // alike.
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  UploadRows(texture.Pixels(), 0, texture.Height());
}

// Premultiplied, so that smooth edges mix the right colours, and from the bottom up, as OpenGL counts.
void TextureStore::UploadRows(const Picture& picture, int from, int rows) {
  rows_.resize(static_cast<size_t>(picture.width) * rows * 4);
  uint8_t* to = rows_.data();
  for (int y = from + rows - 1; y >= from; --y) {
    const uint8_t* pixel = picture.At(0, y);
    for (int x = 0; x < picture.width; ++x, pixel += 4, to += 4) {
      const int alpha = pixel[3];
      // Adding 127 rounds to the nearest: 100 at alpha 130 gives 13127 / 255 = 51, where plain
      // division would give 50.
      for (int c = 0; c < 3; ++c) to[c] = static_cast<uint8_t>((pixel[c] * alpha + 127) / 255);
      to[3] = pixel[3];
    }
  }
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  // Of a picture 10 high, rows 2 to 4 from the top go to 10 - 2 - 3 = 5, so they fill rows 5 to 7
  // from the bottom.
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, picture.height - from - rows, picture.width, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                  rows_.data());
}

RenderTarget& TextureStore::TargetOf(Texture& texture) {
  if (!Holds(texture)) {
    texture.card_ = std::make_shared<CardTexture>();
    texture.card_->target = std::make_unique<RenderTarget>(objects_, texture.Width(), texture.Height(), samples_);
  }
  return *texture.card_->target;
}

}  // namespace engine
