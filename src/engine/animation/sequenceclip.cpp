#include "engine/animation/sequenceclip.h"

#include "engine/animation/boundtrack.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"

namespace engine {

void SequenceClip::Describe(Members<SequenceClip>& m) {
  m("target", &SequenceClip::target)("start", &SequenceClip::start)("length", &SequenceClip::length);
}

namespace {

// Its target is active for its length, and inactive before and after.
struct ActivationClip final : SequenceClip {
  static constexpr const char* typeName = "Activation";
  static void Describe(Members<ActivationClip>& m) { m.Base<SequenceClip>(); }

  void SequenceStarted() override { Target().SetActive(false); }
  void Entered() override { Target().SetActive(true); }
  void Left() override { Target().SetActive(false); }
};
REGISTER_TYPE(ActivationClip);

// Calls a described function of one of its target's components, once.
struct CallClip final : SequenceClip {
  static constexpr const char* typeName = "Call";
  static void Describe(Members<CallClip>& m) { m.Base<SequenceClip>()("function", &CallClip::function); }

  void Entered() override {
    if (!CallDescribed(Target(), function)) LogError("Nothing on " + Target().name + " has a function " + function);
  }

  std::string function;
};
REGISTER_TYPE(CallClip);

// Removes its target when its moment comes.
struct DestroyObjClip final : SequenceClip {
  static constexpr const char* typeName = "DestroyObj";
  static void Describe(Members<DestroyObjClip>& m) { m.Base<SequenceClip>(); }

  void Entered() override { Target().Destroy(); }
};
REGISTER_TYPE(DestroyObjClip);

}  // namespace
}  // namespace engine
