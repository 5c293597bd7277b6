// The form for a bug report. It shows all that would be sent.
#pragma once
#include "engine/scene/component.h"
#include "flow/reports/errordata.h"

namespace engine {
class Button;
class Image;
class TextField;
}  // namespace engine

namespace corvantis {

class ErrorHandler final : public engine::Component {
 public:
  static constexpr const char* typeName = "ErrorHandler";
  static void Describe(engine::Members<ErrorHandler>& members);

  static void ShowReport(const engine::Picture& screen);

 private:
  void Created() override;
  void Fill(const engine::Picture& screen);
  engine::Routine Send();
  void LockUi(bool isLock);
  void Close();

  ErrorData payloadData_;
  engine::Ref<engine::Button> sendButton_, cancelButton_;
  engine::Ref<engine::Image> screenshotPreview_;
  engine::Ref<engine::TextField> problemDescription_;
};

}  // namespace corvantis
