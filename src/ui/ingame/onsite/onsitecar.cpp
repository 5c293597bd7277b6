#include "ui/ingame/onsite/onsitecar.h"

#include "catalogue/assets/unitlook.h"
#include "engine/ui/graphics/bar.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/rectangle.h"
#include "onsite/stage/squadobject.h"
#include "onsite/stage/vehiclemodel.h"
#include "staff/occupation.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "ui/ingame/onsite/onsitelook.h"
#include "ui/ingame/onsite/onsitetooltips.h"
#include "ui/ingame/onsite/stagepictures.h"
#include "ui/ingame/onsite/stagespace.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {

void OnsiteCar::Describe(engine::Members<OnsiteCar>& m) {
  using C = OnsiteCar;
  m.Base<Component>()("body", &C::body_)("lamps", &C::lamps_)("tag", &C::tag_)("seatTemplate", &C::seatTemplate_);
  m("passengerTemplate", &C::passengerTemplate_)("water", &C::water_);
}
REGISTER_TYPE(OnsiteCar);

void OnsiteCar::Show(SquadObject& vehicle, const StageSpace& space, StagePictures& pictures, engine::Color light) {
  if (std::exchange(shown_, &vehicle) != &vehicle)
    Object().Get<TooltipTrigger>()->SetSource([this] { return shown_ ? DisplayInfo(*shown_) : TooltipContent(); });
  engine::Rectangle& place = *engine::Rectangle::Of(Object());
  place.SetPosition(space.ToView(vehicle.Position()));
  place.SetSize(engine::Vector2{vehicle.model.length, vehicle.model.depth} * space.scale);
  const auto show = [&](engine::Image& image, const char* suffix) {
    engine::Rectangle::Of(image.Object())->SetSize(StagePictures::PROP_SIZE * space.scale);
    pictures.Show(image, "Props/" + vehicle.model.id + suffix);
  };
  show(*body_, "");
  show(*lamps_, "_lamps");
  body_->SetColor(light);
  tag_->SetActive(space.HasRoomForLabels());
  SetText(*tag_, "name", vehicle.squad->Name);
  SetTeamMembersSeats();
  UpdateTransportSeats();
  UpdateWater();
  PlaceTag(space);
}

// Behind another vehicle the tag ends with its own, so that it covers no other.
void OnsiteCar::PlaceTag(const StageSpace& space) const {
  engine::Rectangle& tag = *engine::Rectangle::Of(*tag_);
  const bool isBehind = shown_->Position().x < StageSpace::ONE_ROW_EDGE;
  const float left = isBehind ? std::min(0.f, shown_->model.length * space.scale - tag.Size().x) : 0;
  tag.SetPosition({left, tag.Position().y});
}

// Empty while the member is outside.
void OnsiteCar::SetTeamMembersSeats() const {
  Repeat(*seatTemplate_, shown_->Seats(), [&](engine::SceneObject& seat, const auto& member) {
    const Symbol look = GetSpriteForTeamMember(member->GetOccupation().memberType);
    engine::Icon& icon = *seat.Get<engine::Icon>();
    icon.SetName(look.icon);
    icon.SetColor(StyleColor(look.color).WithAlpha(std::ranges::count(shown_->listTeamMember, member) ? 1 : 0.f));
  });
}

void OnsiteCar::UpdateTransportSeats() const {
  for (engine::SceneObject* place : Repeat(*passengerTemplate_, shown_->squad->Passengers().size()))
    place->Get<engine::Icon>()->SetName(GetTransportIcon(shown_->squad->Type()).icon);
}

void OnsiteCar::UpdateWater() const {
  const Squad& squad = *shown_->squad;
  water_->Object().SetActive(squad.WaterCapacity() > 0);
  water_->SetFilled(engine::InverseLerp(0, squad.WaterCapacity(), squad.WaterAmount()));
}

}  // namespace corvantis
