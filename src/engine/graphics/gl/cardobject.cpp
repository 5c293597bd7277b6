/*
 * Makes and deletes OpenGL names. Create gives each object a share of one list, leftovers_; the
 * object's destructor puts its name there instead of calling OpenGL, and DeleteLeftovers later
 * deletes what has gathered. Both methods need the context to be current.
 */
#include "engine/graphics/gl/cardobject.h"

namespace engine {

CardObject CardObjects::Create(CardKind kind) {
  CardObject object;
  object.kind_ = kind;
  object.leftovers_ = leftovers_;
  switch (kind) {
    case CardKind::TEXTURE:
      glGenTextures(1, &object.name_);
      break;
    case CardKind::BUFFER:
      glGenBuffers(1, &object.name_);
      break;
    case CardKind::VERTEX_ARRAY:
      glGenVertexArrays(1, &object.name_);
      break;
    case CardKind::FRAMEBUFFER:
      glGenFramebuffers(1, &object.name_);
      break;
    case CardKind::RENDERBUFFER:
      glGenRenderbuffers(1, &object.name_);
      break;
  }
  return object;
}

void CardObjects::DeleteLeftovers() {
  for (const auto& [kind, name] : *leftovers_) switch (kind) {
      case CardKind::TEXTURE:
        glDeleteTextures(1, &name);
        break;
      case CardKind::BUFFER:
        glDeleteBuffers(1, &name);
        break;
      case CardKind::VERTEX_ARRAY:
        glDeleteVertexArrays(1, &name);
        break;
      case CardKind::FRAMEBUFFER:
        glDeleteFramebuffers(1, &name);
        break;
      case CardKind::RENDERBUFFER:
        glDeleteRenderbuffers(1, &name);
        break;
    }
  // Without this the next call would delete the same names again, and by then OpenGL may have
  // given them to new objects.
  leftovers_->clear();
}

}  // namespace engine
