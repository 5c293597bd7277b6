// What an attentive player reads from a scene on the map.
#pragma once

namespace corvantis {

class OnsiteScene;
class Scene;
enum class ObjectType;
struct SceneDispatcherInfo;

namespace SceneNeeds {

bool Requires(const OnsiteScene& stage, ObjectType service);
// Whether those who are there or on their way can't do it at all, and whether more of them would be of use.
bool Lacks(const SceneDispatcherInfo& info, ObjectType service);
bool CouldUseMore(const SceneDispatcherInfo& info, ObjectType service);
// So much is at stake that squads are turned around for it.
bool IsGrave(const Scene& scene);

}  // namespace SceneNeeds
}  // namespace corvantis
