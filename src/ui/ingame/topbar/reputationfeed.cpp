// The reputation earned in this duty, and its latest changes, the newest first.
#include <cmath>
#include <deque>

#include "core/text/localformat.h"
#include "engine/base/log.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "game/gamemanager.h"
#include "level/levelevents.h"
#include "level/reputationinfo.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

std::string WholePoints(float points) {
  return LocalFormat(points <= -1 ? "−{0:0}" : "{0:0}", std::trunc(std::abs(points)));
}

}  // namespace

class ReputationFeed final : public engine::Component {
 public:
  static constexpr const char* typeName = "ReputationFeed";
  static void Describe(engine::Members<ReputationFeed>& m) {
    m.Base<Component>()("reputationTotal", &ReputationFeed::totalText_);
    m("changeTemplate", &ReputationFeed::changeTemplate_)("noChanges", &ReputationFeed::noChanges_);
  }

 private:
  static constexpr size_t MOST_CHANGES = 9;

  void Created() override;
  void Clear();
  void Add(const ReputationInfo& change);
  void Show() const;
  static void ShowPoints(engine::Text& text, float points);

  engine::Ref<engine::Text> totalText_;
  engine::Ref<engine::SceneObject> changeTemplate_, noChanges_;
  std::deque<ReputationInfo> changes_;
  float total_ = 0;
};
REGISTER_TYPE(ReputationFeed);

void ReputationFeed::Created() {
  LevelDataHelper::ReputationChanged2.Add(this, &ReputationFeed::Add);
  GameManager::instance->DutyEnded.Add(this, &ReputationFeed::Clear);
}

void ReputationFeed::Clear() {
  changes_.clear();
  total_ = 0;
  Show();
}

void ReputationFeed::Add(const ReputationInfo& change) {
  total_ += change.changeReputation;
  if (change.reason == ReputationInfo::Reason::debug) return Show();
  changes_.push_front(change);
  if (change.sceneTitle.empty()) {
    engine::LogError("Scene title is empty in reputationInfo, incidentName will be set to ???");
    changes_.front().sceneTitle = "???";
  }
  if (changes_.size() > MOST_CHANGES) changes_.pop_back();
  Show();
}

void ReputationFeed::Show() const {
  totalText_->SetText(WholePoints(total_));
  noChanges_->SetActive(changes_.empty());
  Repeat(*changeTemplate_, changes_, [](engine::SceneObject& row, const ReputationInfo& change) {
    SetText(row, "incidentName", change.sceneTitle);
    ShowPoints(Part<engine::Text>(row, "points"), change.changeReputation);
  });
}

// A gain is told in full.
void ReputationFeed::ShowPoints(engine::Text& text, float points) {
  text.SetText(points > 0 ? LocalFormat("+{0}", points) : WholePoints(points));
  text.SetColor(StyleColor(points > 0 ? "pointsPositive" : points < 0 ? "pointsNegative" : "text"));
}

}  // namespace corvantis
