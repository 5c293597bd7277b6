#include "ui/menus/pause/errorhandler.h"

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "core/text/notifications.h"
#include "engine/base/enumtable.h"
#include "engine/base/log.h"
#include "engine/graphics/texture.h"
#include "engine/text/format.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/layouts.h"
#include "flow/reports/recentlog.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr float NOTICE_SECONDS = 30;

constexpr engine::EnumTable<engine::LogLevel::EXCEPTION, const char*> LEVELS = {
    {"Log", "Warning", "Error", "Exception"}};

std::string ContentsOf(const ErrorData& report) {
  std::string text;
  for (const SystemDataEntry& entry : report.systemData.entries)
    if (entry.name.starts_with("sys_") || entry.name.starts_with("scr_"))
      text += engine::Format("\"{0}\": {1}\n", entry.name, entry.value);
  for (const engine::LogMessage& line : RecentLog::instance->Lines())
    text += engine::Format("\n{0}: {1}", LEVELS[line.level], engine::WithoutColorTags(line.text));
  return text;
}

}  // namespace

void ErrorHandler::Describe(engine::Members<ErrorHandler>& m) {
  m.Base<Component>()("sendButton", &ErrorHandler::sendButton_)("cancelButton", &ErrorHandler::cancelButton_);
  m("screenshotPreview", &ErrorHandler::screenshotPreview_)("problemDescription", &ErrorHandler::problemDescription_);
}
REGISTER_TYPE(ErrorHandler);

void ErrorHandler::ShowReport(const engine::Picture& screen) {
  engine::Layouts::Current().Build("BugReport")->Get<ErrorHandler>()->Fill(screen);
}

void ErrorHandler::Created() {
  ButtonAssignment::Assign(*sendButton_, [this] { StartRoutine(Send()); });
  ButtonAssignment::Assign(*cancelButton_, [this] { Close(); });
}

void ErrorHandler::Fill(const engine::Picture& screen) {
  payloadData_ = ErrorData::Gather(screen);
  const bool isSent = !Config::instance().devConfig.webService->bugReportServer.empty();
  SetText(Object(), "explanation", isSent ? "text.report.isSent" : "text.report.isWritten");
  SetText(Object(), "sendText", isSent ? "text.report.send" : "text.report.write");
  SetText(Object(), "contents", ContentsOf(payloadData_));
  if (screen.width > 0) screenshotPreview_->SetSprite(engine::SpriteOf(screen));
}

// After a failure the form stays, and with it what the player wrote.
engine::Routine ErrorHandler::Send() {
  LockUi(true);
  payloadData_.userDescription = problemDescription_->GetText();
  ReportOutcome outcome;
  co_await SendReport(payloadData_, outcome);
  LockUi(false);
  if (!outcome.isOk) {
    SetText(Object(), "outcome", "text.descriptions.notif_error_error");
  } else if (outcome.file.empty()) {
    Notifications::Show(LXManager::Get("text.descriptions.notif_error_sent"), NotificationType::INFO, NOTICE_SECONDS);
    Close();
  } else {
    SetText(Object(), "outcome", LXManager::GetFormat("text.report.written", outcome.file));
    SetText(Object(), "cancelText", "text.descriptions.OkPopUp");
    Part(Object(), "writtenMark").SetActive(true);
    sendButton_->Object().SetActive(false);
  }
}

void ErrorHandler::LockUi(bool isLock) {
  for (engine::Button* button : {sendButton_, cancelButton_}) button->SetInteractable(!isLock);
  SetText(Object(), "outcome", isLock ? "text.report.busy" : "");
}

void ErrorHandler::Close() {
  Object().SetActive(false);
  Object().Destroy();
}

}  // namespace corvantis
