// The inbox. A mail that is read stays among the unread ones until the tab is chosen again.
#pragma once
#include <memory>
#include <vector>

#include "ui/toolkit/lazyview.h"

namespace corvantis {

class ListView;
class MailInstance;
class TabManager;

class MailPanel final : public LazyView {
 public:
  static constexpr const char* typeName = "MailPanel";
  static void Describe(engine::Members<MailPanel>& members);

 private:
  void Created() override;
  void Enabled() override { UpdateToggleState(); }
  void UpdateToggleState();
  void Refresh() override;

  engine::Ref<TabManager> filters_;
  engine::Ref<ListView> list_;
  std::vector<std::shared_ptr<MailInstance>> listed_;
};

}  // namespace corvantis
