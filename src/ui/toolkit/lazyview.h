// A view that draws itself anew from the rules: when it is shown, when the language changes, and at the end of a frame
// in which it was asked to, once however often that was. A hidden one waits until it is shown.
//   void Created() override { RefreshOn(LevelDataHelper::MoneyUpdated); }
//   void Refresh() override { … }
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class LazyView : public engine::Component {
 public:
  LazyView();

  void RequestRefresh() { isStale_ = true; }
  void RefreshIfStale();

 protected:
  virtual void Refresh() = 0;

  template <class... Arguments>
  void RefreshOn(engine::Event<Arguments...>& event) {
    event.Add(this, [this](Arguments...) { RequestRefresh(); });
  }
  void RefreshOn(auto& first, auto& second, auto&... others) { RefreshOn(first), RefreshOn(second, others...); }

  // Overridden hooks call these too.
  void Enabled() override { RequestRefresh(); }
  void LateUpdate() override { RefreshIfStale(); }

 private:
  bool isStale_ = true;
};

}  // namespace corvantis
