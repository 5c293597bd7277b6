// A mail in the inbox; a click opens it, with its pictures and answers.
#pragma once
#include <memory>

#include "ui/toolkit/lists/listelement.h"

namespace corvantis {

class MailInstance;
class UiCollapse;

class MailLabel final : public ListElement<std::shared_ptr<MailInstance>> {
 public:
  static constexpr const char* typeName = "MailLabel";
  static void Describe(engine::Members<MailLabel>& members);

  void UpdateElementData() override;

 private:
  void Created() override;
  void OnSetupElementData() override;
  void ToggleOpen();
  void ShowSender();
  void ShowAnswers();

  engine::Ref<UiCollapse> body_;
  engine::Ref<engine::SceneObject> attachmentTemplate_, answerTemplate_;
};

}  // namespace corvantis
