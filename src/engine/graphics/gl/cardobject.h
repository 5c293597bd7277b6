// OpenGL objects. Their owners (textures, meshes) may end at any time, even after the renderer; only the renderer
// deletes them, while its context is current.
#pragma once
#include <epoxy/gl.h>

#include <memory>
#include <utility>
#include <vector>

namespace engine {

class CardObjects;

enum class CardKind { TEXTURE, BUFFER, VERTEX_ARRAY, FRAMEBUFFER, RENDERBUFFER };

class CardObject {
 public:
  CardObject() = default;
  CardObject(CardObject&& other) noexcept { *this = std::move(other); }
  CardObject& operator=(CardObject&& other) noexcept {
    std::swap(kind_, other.kind_);
    std::swap(name_, other.name_);
    std::swap(leftovers_, other.leftovers_);
    return *this;
  }
  ~CardObject() {
    if (name_) leftovers_->emplace_back(kind_, name_);
  }

  GLuint Name() const { return name_; }
  explicit operator bool() const { return name_ != 0; }

 private:
  friend class CardObjects;
  using Leftovers = std::vector<std::pair<CardKind, GLuint>>;
  CardKind kind_ = CardKind::TEXTURE;
  GLuint name_ = 0;
  std::shared_ptr<Leftovers> leftovers_;
};

// Makes the objects of one context and deletes those that lost their owner.
class CardObjects {
 public:
  CardObject Create(CardKind kind);
  bool Made(const CardObject& object) const { return object.leftovers_ == leftovers_; }
  void DeleteLeftovers();

 private:
  std::shared_ptr<CardObject::Leftovers> leftovers_ = std::make_shared<CardObject::Leftovers>();
};

}  // namespace engine
