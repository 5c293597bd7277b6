#include "services/version.h"

#include <ctime>

#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

std::string DatePart(const std::string& time) {
  for (const char* form : {"%Y-%m-%d", "%m/%d/%Y"})
    if (std::tm date{}; strptime(time.c_str(), form, &date))
      return engine::Format("{0:00}{1:00}{2:00}", (date.tm_year + 1900) % 100, date.tm_mon + 1, date.tm_mday);
  engine::LogWarning(engine::Format("Cannot parse build date: '{0}'", time));
  return "000000";
}

struct Versions {
  std::string full = "v0.0-7184", brief;
};

Versions ReadVersions() try {
  const auto file = engine::GameFolders().data / "BuildManifest.json";
  const auto build =
      std::filesystem::exists(file) ? Serializer::ParseJsonFast<BuildManifest>(engine::ReadFile(file)) : nullptr;
  if (!build) return {};
  engine::Log(engine::Format("Running game version with build id {0} ({1})", build->buildNumber, build->scmCommitId));
  return {build->FullVersion(), "1." + build->buildNumber};
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return {};
}

const Versions& TheVersions() {
  static const Versions versions = ReadVersions();
  return versions;
}

}  // namespace

void BuildManifest::Describe(engine::Members<BuildManifest>& m) {
  m("scmCommitId", &BuildManifest::scmCommitId)("buildNumber", &BuildManifest::buildNumber);
  m("buildStartTime", &BuildManifest::buildStartTime);
}

std::string BuildManifest::FullVersion() const {
  return engine::Format("v0.{0}.{1}a-cb", DatePart(buildStartTime), buildNumber);
}

std::string Version::GetBuildVersion() { return TheVersions().full; }
std::string Version::Short() { return TheVersions().brief; }

}  // namespace corvantis
