// The list of the squads, the oldest on top. It alone listens to the rules, and tells the cards that are concerned.
#pragma once
#include <memory>
#include <string>

#include "ui/toolkit/lazyview.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class ListView;
class NewSquadLabel;
class Squad;
struct SelectedElement;

class SquadsPanel final : public LazyView {
 public:
  static constexpr const char* typeName = "SquadsPanel";
  static void Describe(engine::Members<SquadsPanel>& members);

 private:
  void Created() override;
  void ListenToSquads();
  void Refresh() override;
  void UpdateSquadLabel(const std::shared_ptr<Squad>& squad);
  void HandleSelection(const SelectedElement& change);
  void DisplayWarningMessage(const std::shared_ptr<Squad>& squad, const std::string& message, bool stays);
  NewSquadLabel* GetNewSquadLabel(const std::shared_ptr<Squad>& squad) const;

  engine::Ref<ListView> squadList_;
  engine::Ref<engine::Text> squadCount_;
  engine::Ref<engine::Button> newSquadButton_, predefinedSquadsButton_, postsButton_;
  std::weak_ptr<Squad> scrollTo_;
};

}  // namespace corvantis
