#pragma once
#include <memory>
#include <string>

#include "core/update/scenesingleton.h"
#include "ui/ingame/districts/districtinfo.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class CallDialogue;
class CallLocationPanel;
class CallReport;
class Conversation;
class OnsitePanel;
class Scene;
class SceneHintsList;
class SidePanel;
class TabManager;
class UISceneIcon;

// The side panel for one scene, for a call whose caller isn't located yet, or for a district. While a call is talked
// through it holds on to that call's incident.
class IncidentInfo final : public SceneSingleton<IncidentInfo> {
 public:
  static constexpr const char* typeName = "IncidentInfo";
  static void Describe(engine::Members<IncidentInfo>& members);

  enum class Page { DIALOGUE, ONSITE, DETAILS, DISTRICT };

  void ShowSceneInfo(Scene& scene);
  void ShowUnspawnedCallInfo(std::shared_ptr<Conversation> call);
  void ShowDistrictInfo(District& district, DistrictInfo::Page page);
  // Closes and empties it.
  void ScrollOut();

  Scene* ShownScene() const { return scene_; }
  bool IsShown() const;
  bool CoversMap() const;
  bool IsOnSiteViewEnable() const { return IsShown() && CurrentPage() == Page::ONSITE; }

  engine::Event<Scene&> OnIncidentSceneInfoShown, OnToggleOnsite;

 private:
  void InitializeSingleton() override;
  void ListenToGame();
  void Update() override;

  void OnCallPickedUp();
  void OnCallEnded();
  void OnCallerLocated(Conversation& call, Scene& scene);
  void OnSceneSeen(Scene& scene);

  void Bind(Scene* scene, std::shared_ptr<Conversation> call);
  void Release();
  void Open(Page page);
  void SelectPage(Page page);
  void Refresh();
  void ShowHeading();
  std::string Title() const;
  void ShowDetails();
  void SetWide(bool wide);
  void Ignore();

  Page CurrentPage() const;
  Page FirstPage() const;  // of what is shown, when it opens
  bool IsTalking() const;
  bool IsCallAwaited() const;
  bool HasOnsiteView() const;
  SidePanel& Panel() const;

  engine::Ref<Scene> scene_;
  std::shared_ptr<Conversation> call_;  // that of the scene's incident, if it has one
  bool prefersWide_ = true;

  engine::Ref<UISceneIcon> icon_;
  engine::Ref<TabManager> tabs_;
  engine::Ref<OnsitePanel> onsitePage_;
  engine::Ref<CallDialogue> dialoguePage_;
  engine::Ref<CallReport> callReport_;
  engine::Ref<SceneHintsList> hintList_;
  engine::Ref<CallLocationPanel> locationPanel_;
  engine::Ref<engine::Text> talkTimeText_;
  engine::Ref<engine::Button> closeButton_, ignoreButton_, widenButton_, showOnMapButton_;
};

}  // namespace corvantis
