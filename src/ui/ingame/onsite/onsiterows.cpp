#include "ui/ingame/onsite/onsiterows.h"

#include "core/text/lxmanager.h"
#include "engine/input/pointer.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/rectangle.h"
#include "incidents/live/elements/incidentperson.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "ui/ingame/onsite/onsitelook.h"
#include "ui/ingame/onsite/onsitepanel.h"
#include "ui/ingame/onsite/onsitetoken.h"
#include "ui/ingame/onsite/onsitetooltips.h"
#include "ui/ingame/units/unitplate.h"
#include "ui/toolkit/lists/listview.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/personimage.h"
#include "ui/toolkit/servicelook.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {
namespace {

constexpr size_t WORKERS_SHOWN = 4;

OnsitePanel& PanelAround(const engine::Component& part) { return *part.Object().GetInParents<OnsitePanel>(); }

void ShowFace(PersonImage& portrait, const TeamMember& member, const SquadObject& squad) {
  portrait.Init(*member.appearance);
  portrait.SetPlate(ServiceTint(squad.squad->Type()));
}

std::string Joined(const std::string& first, const std::string& second) {
  return first.empty() || second.empty() ? first + second : first + " · " + second;
}

std::string Outlook(const OnsiteItemObject& item) {
  if (item.IsBlocked()) return BlockerText(item);
  return item.person && item.onsiteWork ? WorkTitle(item) + " " + ProgressText(item) : ProgressText(item);
}

}  // namespace

class SimpleOnSiteTeamMemberTag final : public engine::Component, public engine::PointerEnterListener {
 public:
  static constexpr const char* typeName = "SimpleOnSiteTeamMemberTag";
  static void Describe(engine::Members<SimpleOnSiteTeamMemberTag>& m) { m.Base<Component>(); }

  void Show(const std::shared_ptr<TeamMember>& member, const SquadObject& squad) {
    const auto found = std::ranges::find(squad.spawnedTeamMembers, member, &TeamMemberObject::member);
    outside_ = found == squad.spawnedTeamMembers.end() ? nullptr : *found;
    ShowFace(Part<PersonImage>(Object(), "portrait"), *member, squad);
    Part<engine::Icon>(Object(), "activity")
        .SetName(outside_ ? ActivityLook::Of(*outside_).icon : "seat-recline-normal");
    Object().Get<TooltipTrigger>()->SetSource([this, member] { return DisplayInfo(*member, outside_); });
  }
  void PointerEntered(const engine::PointerEvent&) override { PanelAround(*this).PointAt(nullptr, outside_); }
  void PointerExited(const engine::PointerEvent&) override { PanelAround(*this).PointAt(nullptr); }
  const TeamMemberObject* Outside() const { return outside_; }

 private:
  engine::Ref<TeamMemberObject> outside_;
};
REGISTER_TYPE(SimpleOnSiteTeamMemberTag);

class SimpleOnSiteSquadLabel final : public ListElement<engine::Ref<SquadObject>> {
 public:
  static constexpr const char* typeName = "SimpleOnSiteSquadLabel";
  static void Describe(engine::Members<SimpleOnSiteSquadLabel>& m) {
    m.Base<ListRow>()("memberTemplate", &SimpleOnSiteSquadLabel::memberTemplate_);
  }

  void UpdateElementData() override {
    if (!Element()) return;
    const Squad& squad = *Element()->squad;
    Part<UnitPlate>(Object(), "plate").Show(squad);
    SetText(Object(), "name", squad.Name);
    SetText(Object(), "state", SquadStateText(*Element()));
    SetText(Object(), "load", LoadText(squad));
    Repeat(*memberTemplate_, squad.members, [&](engine::SceneObject& tag, const auto& member) {
      tag.Get<SimpleOnSiteTeamMemberTag>()->Show(member, *Element());
    });
  }

 private:
  static std::string LoadText(const Squad& squad) {
    if (squad.WaterCapacity() > 0)
      return LXManager::GetFormat("text.onsite.Water", std::max(0.f, squad.WaterAmount()), squad.WaterCapacity());
    const int taken = static_cast<int>(squad.Passengers().size());
    return taken > 0 ? LXManager::GetFormat("text.onsite.Aboard", taken, taken + squad.FreeSeats()) : "";
  }

  engine::Ref<engine::SceneObject> memberTemplate_;
};
REGISTER_TYPE(SimpleOnSiteSquadLabel);

class SimpleOnSiteItemTag final : public ListElement<engine::Ref<OnsiteItemObject>>,
                                  public engine::PointerEnterListener {
 public:
  static constexpr const char* typeName = "SimpleOnSiteItemTag";
  static void Describe(engine::Members<SimpleOnSiteItemTag>& m) {
    m.Base<ListRow>()("token", &SimpleOnSiteItemTag::token_)("workerTemplate", &SimpleOnSiteItemTag::workerTemplate_);
  }

  void UpdateElementData() override {
    if (!Element()) return;
    OnsiteItemObject& item = *Element();
    const ItemLook look = ItemLook::Of(item);
    token_->Show(item);
    SetText(Object(), "name", look.name);
    Update();
    const std::string weapon = WeaponPicture(item);
    Part(Object(), "weapon").SetActive(!weapon.empty());
    if (!weapon.empty()) Part<engine::Image>(Object(), "weapon").SetSprite(weapon);
    Repeat(*workerTemplate_, item.WorkingMembers() | std::views::take(WORKERS_SHOWN),
           [](engine::SceneObject& face, const TeamMemberObject* worker) {
             ShowFace(*face.Get<PersonImage>(), *worker->member, worker->squadObject);
           });
  }
  // In step with the labels on the stage.
  void Update() override {
    if (Element()) SetText(Object(), "state", Joined(ItemLook::Of(*Element()).state, Outlook(*Element())));
  }
  void PointerEntered(const engine::PointerEvent&) override { PanelAround(*this).PointAt(Element()); }
  void PointerExited(const engine::PointerEvent&) override { PanelAround(*this).PointAt(nullptr); }

 private:
  engine::Ref<OnsiteToken> token_;
  engine::Ref<engine::SceneObject> workerTemplate_;
};
REGISTER_TYPE(SimpleOnSiteItemTag);

engine::Rectangle* TagOf(const TeamMemberObject& member, const ListView& squads) {
  const auto tags = squads.Object().GetAllInChildren<SimpleOnSiteTeamMemberTag>();
  const auto found = std::ranges::find(tags, &member, &SimpleOnSiteTeamMemberTag::Outside);
  return found == tags.end() ? nullptr : engine::Rectangle::Of((*found)->Object());
}

engine::Rectangle* TagOf(OnsiteItemObject& item, const ListView& items) {
  const ListRow* row = items.RowOf(engine::Ref<OnsiteItemObject>(&item));
  return row ? engine::Rectangle::Of(Part(row->Object(), "token")) : nullptr;
}

}  // namespace corvantis
