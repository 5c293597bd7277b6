#include "flow/reports/errordata.h"

#include <sys/utsname.h>

#include <boost/archive/iterators/base64_from_binary.hpp>
#include <boost/archive/iterators/transform_width.hpp>

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "core/device/devicememory.h"
#include "core/device/systemscore.h"
#include "core/serialization/serializer.h"
#include "engine/app/application.h"
#include "engine/base/clock.h"
#include "engine/files/folders.h"
#include "engine/graphics/picturefile.h"
#include "engine/graphics/window.h"
#include "engine/net/http.h"
#include "engine/text/format.h"
#include "engine/ui/screen.h"
#include "flow/reports/recentlog.h"
#include "level/saves/gamesaves.h"
#include "mods/modsloader.h"
#include "services/version.h"

namespace corvantis {
namespace {

using engine::Format;

constexpr size_t LONGEST_SAVE = 104'508'199 / 2;

std::string Base64(const std::vector<uint8_t>& bytes) {
  namespace iterators = boost::archive::iterators;
  using Digits = iterators::base64_from_binary<iterators::transform_width<const uint8_t*, 6, 8>>;
  return std::string(Digits(bytes.data()), Digits(bytes.data() + bytes.size())).append((3 - bytes.size() % 3) % 3, '=');
}

std::string InstalledMods() {
  std::string mods;
  for (const ModConfig& mod : ModsLoader::allMods)
    mods += Format("{0}\n{1} {2}", mods.empty() ? "" : ", ",
                   mod.itemId ? std::to_string(*mod.itemId) : "<in_development>", mod.title);
  return mods;
}

std::vector<SystemDataEntry> ReadSystemData() {
  const SystemPower power = SystemPower::Read();
  utsname system{};
  uname(&system);
  const engine::Screen& screen = engine::Screen::Current();
  const engine::Window* window = engine::Application::Current()->GetWindow();
  return {{"sys_operatingSystem", std::string(system.sysname) + " " + system.release},
          {"sys_processorType", system.machine},
          {"sys_processorCount", std::to_string(power.processors)},
          {"sys_processorFrequency", std::to_string(power.processorMHz)},
          {"sys_systemMemorySize", std::to_string(power.memoryMB)},
          {"sys_graphicsMemorySize", std::to_string(power.graphicsMemoryMB)},
          {"sys_graphicsDeviceName", window ? window->GraphicsDevice() : "[null]"},
          {"scr_width", std::to_string(screen.size.x)},
          {"scr_height", std::to_string(screen.size.y)},
          {"scr_dpi", Format("{0}", screen.density)},
          {"scr_orientation", engine::NameOf(screen.orientation)},
          {"scr_fullScreen", window ? Format("{0}", window->IsFullScreen()) : "[null]"},
          {"morvandel.game.version", Version::GetBuildVersion()},
          {"installedMods", InstalledMods()}};
}

// These two run on a worker, and throw where they fail.
std::string Post(const std::string& address, std::string json, std::stop_token stop) {
  const engine::HttpResponse answer = engine::Fetch(
      {.address = address, .headers = {{"Content-Type", "application/json"}}, .body = std::move(json)}, stop);
  if (!answer.IsOk()) throw std::runtime_error(Format("{0} \n {1}", answer.error, address));
  return {};
}

std::string WriteToFolder(const std::string& json) {
  for (int number = 1;; ++number) {
    const auto file = engine::GameFolders().user / "BugReports" / Format("report{0}.json", number);
    if (std::filesystem::exists(file)) continue;
    engine::WriteFile(file, json);
    return file;
  }
}

}  // namespace

void SystemDataEntry::Describe(engine::Members<SystemDataEntry>& m) {
  m("name", &SystemDataEntry::name)("value", &SystemDataEntry::value);
}

void SystemData::Describe(engine::Members<SystemData>& m) { m("entries", &SystemData::entries); }

void ReportedLine::Describe(engine::Members<ReportedLine>& m) {
  m("severity", &ReportedLine::severity)("condition", &ReportedLine::condition);
  m("stacktrace", &ReportedLine::stacktrace);
}

void ErrorData::Describe(engine::Members<ErrorData>& m) {
  m("systemData", &ErrorData::systemData)("userData", &ErrorData::userData)("screenshot", &ErrorData::screenshot);
  m("log", &ErrorData::log)("userDescription", &ErrorData::userDescription)("lastSave", &ErrorData::lastSave);
}

ErrorData ErrorData::Gather(const engine::Picture& screen) {
  ErrorData report{.systemData = {ReadSystemData()}};
  if (screen.width > 0) report.screenshot = Base64(engine::EncodeJpeg(screen));
  for (const engine::LogMessage& line : RecentLog::instance->Lines())
    report.log.push_back({.condition = line.text, .stacktrace = line.details});
  if (const auto save = GameSaves::LastLevelDataSave(); save.size() <= LONGEST_SAVE) report.lastSave = save;
  return report;
}

engine::Routine SendReport(ErrorData report, ReportOutcome& outcome) try {
  auto send = [json = Serializer::ObjectToJsonFast(report),
               server = Config::instance().devConfig.webService->bugReportServer](std::stop_token stop) {
    return server.empty() ? WriteToFolder(json) : Post(WebAddress(server), json, stop);
  };
  outcome.file = co_await engine::OnWorker(std::move(send), engine::JobKind::WAITING);
  outcome.isOk = true;
  engine::Log("Error report OK");
} catch (const std::exception& failure) {
  engine::LogWarning(std::string("Error report - error: ") + failure.what());
}

}  // namespace corvantis
