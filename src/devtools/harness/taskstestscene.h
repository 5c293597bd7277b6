#pragma once
#include "devtools/ondemand.h"

namespace corvantis {

class Scene;

// A duty with nothing in it but a police bike and somebody on the run. T sends the selected unit after the runner.
class TasksTestScene final : public OnDemand<TasksTestScene> {
 public:
  static void Open();

 private:
  void InitializeSingleton() override;
  void Update() override;

  engine::Ref<Scene> criminalObject_;
};

}  // namespace corvantis
