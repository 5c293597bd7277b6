#pragma once

namespace engine {
class Rectangle;
}

namespace corvantis {

class ListView;
class OnsiteItemObject;
class TeamMemberObject;

// Where the lists beside a stage show a member or an item; null: nowhere.
engine::Rectangle* TagOf(const TeamMemberObject& member, const ListView& squads);
engine::Rectangle* TagOf(OnsiteItemObject& item, const ListView& items);

}  // namespace corvantis
