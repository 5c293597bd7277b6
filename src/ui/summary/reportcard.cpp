#include "ui/summary/reportcard.h"

#include <algorithm>
#include <cmath>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "content/incidents/incidenttype.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "core/text/richtextbuilder.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "level/stats/incidentoutcome.h"
#include "ui/ingame/scenes/uisceneicon.h"
#include "ui/summary/figures.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

std::string DialogueOf(const Conversation& call) {
  std::string text;
  for (const TranscriptLine& line : call.transcript) {
    const bool isOwn = line.speaker == SpeakerType::OPERATOR;
    const std::string said = engine::Format("– {0}", line.Shown());
    text += (text.empty() ? "" : "\n") + (isOwn ? said : RichTextBuilder(said).ChangeToBold().GetResult());
  }
  if (call.callerGaveUp) text += "\n" + LXManager::Get("text.calls.callerGaveUp");
  return text;
}

std::vector<ReportJournal::Line> DamageOf(const IncidentScene& fire) {
  return {{"", LXManager::GetFormat("text.aar.aar_big_fire_damage_meters", std::floor(fire.burnedMeters))}};
}

// Those that took place.
std::vector<std::shared_ptr<IncidentScene>> ScenesOf(const IncidentInstance& incident) {
  auto scenes = incident.scenes;
  if (scenes.size() > 1)
    std::erase_if(scenes, [](const auto& scene) { return scene->solveType == SolveType::IN_PROGRESS; });
  return scenes;
}

int ReachableOpinionOf(const IncidentScene& scene) {
  return ReachableOpinion(scene.maximumOpinionEffect, scene.finalOpinionEffect);
}

SceneIcons IconsOf(const IncidentInstance& incident) {
  if (const auto scenes = ScenesOf(incident); scenes.size() == 1) {
    const IncidentScene& scene = *scenes.front();
    return SceneIcons::Of(incident.type->isScenario ? SceneType::SCENARIO_EVENT
                          : incident.conversation   ? SceneType::UNKNOWN
                                                    : scene.finalSceneType,
                          scene);
  }
  for (auto scene = incident.scenes.rbegin(); scene != incident.scenes.rend(); ++scene)
    if (const SceneType type = (*scene)->finalSceneType; type != SceneType::UNKNOWN && type != SceneType::SEARCH)
      return SceneIcons::Of(type, **scene);
  return SceneIcons::Of(incident.GetIncidentType());
}

}  // namespace

void ReportCard::Describe(engine::Members<ReportCard>& m) {
  using C = ReportCard;
  m.Base<Component>()("head", &C::head_)("sceneIcon", &C::sceneIcon_)("resultIcon", &C::resultIcon_);
  m("title", &C::name_)("result", &C::result_)("reputation", &C::reputation_)("arrow", &C::arrow_);
  m("tabs", &C::tabs_)("details", &C::details_)("lineTemplate", &C::lineTemplate_)("dialogueText", &C::dialogueText_);
  m.NotSaved("sceneTemplate", &C::sceneTemplate_);
}
REGISTER_TYPE(ReportCard);

void ReportCard::Created() {
  ButtonAssignment::Assign(*head_, [this] {
    SetOpen(!isOpen_);
    // Scrolls, since the lowest card would open below the list's edge.
    if (isOpen_) engine::ScrollView::Reveal(Object());
  });
}

void ReportCard::Show(const IncidentInstance& incident, const ReportJournal& journal) {
  const auto scenes = ScenesOf(incident);
  isComplex_ = scenes.size() != 1;
  if (isComplex_)
    ShowScenes(incident, journal);
  else
    ShowScene(*scenes.front(), incident, journal);
  name_->SetText(incident.Title());
  Part(Object(), "resultLine").SetActive(!isComplex_);  // each scene has a result of its own
  sceneIcon_->UpdateIcon(IconsOf(incident));
  SetOpen(isComplex_);
}

void ReportCard::ShowScene(const IncidentScene& scene, const IncidentInstance& incident, const ReportJournal& journal) {
  const bool isAlone = ScenesOf(incident).size() == 1;
  const bool isBigFire = isAlone && scene.finalSceneType == SceneType::BIGFIRE;
  const std::string name = scene.GetLocSceneName();
  name_->SetText(name.empty() ? incident.Title() : name);
  sceneIcon_->UpdateIcon(SceneIcons::Of(scene.finalSceneType, scene));
  const bool isGood = scene.finalOpinionEffect >= 0;
  const bool wasInVain = scene.solveType == SolveType::SOLVED && !isGood;
  result_->SetText(LXManager::Get(wasInVain ? "text.descriptions.notResolved"
                                            : "text.descriptions.SolveType_" + engine::NameOf(scene.solveType)));
  resultIcon_->SetName(isGood ? "check-circle" : "close-circle");
  resultIcon_->SetColor(engine::Layouts::Current().GetStyles().GetColor(isGood ? "secondText" : "pointsNegative"));
  ShowPoints(isAlone ? incident.opinionEffect : scene.finalOpinionEffect,
             isBigFire ? Config::instance().devConfig.bigFire->bigFireBasicOpinion : ReachableOpinionOf(scene), isGood);
  ShowTexts(isBigFire ? DamageOf(scene) : journal.ReportOf(scene),
            incident.conversation && (isAlone || scene.isCallerScene) ? DialogueOf(*incident.conversation) : "");
}

void ReportCard::ShowScenes(const IncidentInstance& incident, const ReportJournal& journal) {
  const auto ended = ScenesOf(incident);
  int maximum = 0;
  for (const auto& scene : ended) maximum += scene->isActive ? ReachableOpinionOf(*scene) : 0;
  ShowPoints(incident.opinionEffect, maximum, incident.opinionEffect >= 0);
  Repeat(*sceneTemplate_, ended, [&](engine::SceneObject& row, const auto& scene) {
    row.Get<ReportCard>()->ShowScene(*scene, incident, journal);
    row.Get<ReportCard>()->SetOpen(false);
  });
}

void ReportCard::ShowPoints(float points, int maximum, bool isGood) {
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  reputation_->SetText(LXManager::GetFormat("text.summary.pointsOf", GetPointsString(points), maximum));
  reputation_->SetColor(styles.GetColor(isGood ? "pointsPositive" : "pointsNegative"));
}

void ReportCard::ShowTexts(std::vector<ReportJournal::Line> report, std::string dialogue) {
  tabs_->Object().SetActive(!dialogue.empty());
  tabs_->SelectTab(dialogue.empty() ? 0 : 1);
  if (report.empty()) report.push_back({"", LXManager::Get("text.summary.noReport")});
  Repeat(*lineTemplate_, report, [](engine::SceneObject& row, const ReportJournal::Line& line) {
    Part(row, "time").SetActive(!line.time.empty());
    SetText(row, "time", line.time);
    SetText(row, "reportLine", line.text);
  });
  dialogueText_->SetText(std::move(dialogue));
}

void ReportCard::SetOpen(bool open) {
  isOpen_ = open;
  arrow_->SetName(open ? "chevron-up" : "chevron-down");
  details_->SetActive(open && !isComplex_);
  if (sceneTemplate_) sceneTemplate_->Parent()->SetActive(open && isComplex_);
}

}  // namespace corvantis
