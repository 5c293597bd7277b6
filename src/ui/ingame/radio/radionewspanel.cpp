#include "ui/ingame/radio/radionewspanel.h"

#include <utility>

#include "core/audio/buttonassignment.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

void RadioNewsPanel::Describe(engine::Members<RadioNewsPanel>& m) {
  using P = RadioNewsPanel;
  m.Base<Component>()("headline", &P::headline_)("newsButton", &P::newsButton_)("newsPanel", &P::newsPanel_);
  m("newsTag", &P::newsTag_);
}
REGISTER_TYPE(RadioNewsPanel);

void RadioNewsPanel::Created() {
  ButtonAssignment::Assign(*newsButton_->Get<engine::Button>(), [this] { ChangeNewsPanelState(); });
}

void RadioNewsPanel::SpawnNews(std::string message) {
  if (newsButton_->IsActiveSelf()) history_.push_front(headline_->GetText());
  newsButton_->SetActive(true);
  headline_->SetText(std::move(message));
  Repeat(*newsTag_, history_, [](engine::SceneObject& tag, const std::string& news) { SetText(tag, "news", news); });
}

void RadioNewsPanel::ClearNewsLabel() {
  headline_->SetText("");
  newsButton_->SetActive(false);
}

void RadioNewsPanel::ChangeNewsPanelState() { newsPanel_->SetActive(!newsPanel_->IsActiveSelf()); }

}  // namespace corvantis
