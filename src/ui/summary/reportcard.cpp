#include "ui/summary/reportcard.h"

#include <algorithm>
#include <cmath>

#include "calls/conversation.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "content/incidents/incidenttype.h"
#include "core/audio/buttonassignment.h"
#include "core/collections/lists.h"
#include "core/text/lxmanager.h"
#include "core/text/richtextbuilder.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "staff/squad.h"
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
    const std::string said = "– " + line.text;
    text += (text.empty() ? "" : "\n") + (isOwn ? said : RichTextBuilder(said).ChangeToBold().GetResult());
  }
  return text;
}

std::vector<ReportJournal::Line> ReportOf(const IncidentScene& scene, const ReportJournal& journal) {
  if (scene.finalSceneType != SceneType::BIGFIRE) return journal.ReportOf(scene);
  return {{"", LXManager::GetFormat("text.aar.aar_big_fire_damage_meters", std::floor(scene.burnedMeters))}};
}

std::string ResolvedBy(const std::vector<std::shared_ptr<Squad>>& squads) {
  if (squads.empty()) return LXManager::Get("text.descriptions.SolveType_SOLVED");
  return squads.size() == 1 ? LXManager::GetFormat("text.summary.resolvedBy", squads.front()->Name)
                            : LXManager::GetFormat("text.summary.resolvedBySeveral", squads.size());
}

std::string ResultOf(const IncidentScene& scene) {
  // The figures count it among the unresolved.
  if (scene.solveType == SolveType::SOLVED && scene.finalOpinionEffect < 0)
    return LXManager::Get("text.summary.resolvedAtALoss");
  if (scene.solveType == SolveType::SOLVED) return ResolvedBy(scene.allSquadsWhichVisitedOnSite);
  if (scene.hasEscaped) return LXManager::Get("text.descriptions.gotAway");
  return LXManager::Get("text.descriptions.SolveType_" + engine::NameOf(scene.solveType));
}

std::vector<std::shared_ptr<Squad>> SquadsOf(const IncidentInstance& incident) {
  std::vector<std::shared_ptr<Squad>> squads;
  for (const auto& scene : incident.scenes)
    for (const auto& squad : scene->allSquadsWhichVisitedOnSite) AddDistinct(squads, squad);
  return squads;
}

// Without those that never came up.
auto ShownScenes(const IncidentInstance& incident) {
  auto scenes = incident.scenes;
  if (scenes.size() > 1)
    std::erase_if(scenes, [](const auto& scene) { return scene->solveType == SolveType::IN_PROGRESS; });
  return scenes;
}

SceneIcons IconsOf(const IncidentInstance& incident) {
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
    // The last that is seen would open below the list's edge.
    if (isOpen_) engine::ScrollView::Reveal(Object());
  });
}

void ReportCard::Show(const IncidentInstance& incident, const ReportJournal& journal) {
  const auto scenes = ShownScenes(incident);
  isComplex_ = scenes.size() != 1;
  isComplex_ ? ShowScenes(incident, journal) : ShowScene(*scenes.front(), incident, journal);
  name_->SetText(incident.Title());
  sceneIcon_->UpdateIcon(IconsOf(incident));
  SetOpen(false);
}

void ReportCard::ShowScene(const IncidentScene& scene, const IncidentInstance& incident, const ReportJournal& journal) {
  const bool isAlone = ShownScenes(incident).size() == 1, isBigFire = scene.finalSceneType == SceneType::BIGFIRE;
  name_->SetText(scene.name.empty() ? scene.callerSceneTitle : scene.name);
  sceneIcon_->UpdateIcon(SceneIcons::Of(scene.finalSceneType, scene));
  ShowResult(ResultOf(scene), isAlone ? incident.opinionEffect : scene.finalOpinionEffect,
             isBigFire ? Config::instance().devConfig.bigFire->bigFireBasicOpinion : scene.maximumOpinionEffect,
             scene.finalOpinionEffect >= 0);
  ShowTexts(ReportOf(scene, journal),
            incident.conversation && (isAlone || scene.isCallerScene) ? DialogueOf(*incident.conversation) : "");
}

void ReportCard::ShowScenes(const IncidentInstance& incident, const ReportJournal& journal) {
  const auto ended = ShownScenes(incident);
  int maximum = 0;
  for (const auto& scene : ended) maximum += scene->isActive ? scene->maximumOpinionEffect : 0;
  const bool isResolved = incident.opinionEffect >= 0;
  ShowResult(isResolved ? ResolvedBy(SquadsOf(incident)) : LXManager::Get("text.descriptions.notResolved"),
             incident.opinionEffect, maximum, isResolved);
  Repeat(*sceneTemplate_, ended, [&](engine::SceneObject& row, const auto& scene) {
    row.Get<ReportCard>()->ShowScene(*scene, incident, journal);
    row.Get<ReportCard>()->SetOpen(false);
  });
}

void ReportCard::ShowResult(const std::string& label, float points, int maximum, bool isGood) {
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  result_->SetText(label);
  resultIcon_->SetName(isGood ? "check-circle" : "close-circle");
  resultIcon_->SetColor(styles.GetColor(isGood ? "secondText" : "pointsNegative"));
  // A loss isn't a share of what could have been won.
  const std::string shown = GetPointsString(points);
  reputation_->SetText(points < 0 ? shown : LXManager::GetFormat("text.summary.pointsOf", shown, maximum));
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
