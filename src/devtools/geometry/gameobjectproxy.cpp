#include "devtools/geometry/gameobjectproxy.h"

#include <utility>

namespace corvantis {

void IGameObjectProxy::Activate() {
  if (object_) object_->SetActive(true);
}

void IGameObjectProxy::Deactivate() {
  if (object_) object_->SetActive(false);
}

void BuildingGameObjectProxy::Activate() {
  if (builder_) object_ = std::exchange(builder_, nullptr)();
  IGameObjectProxy::Activate();
}

}  // namespace corvantis
