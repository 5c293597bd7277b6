// Who packs the game for others may put a BuildManifest.json into its data folder; the versions come from that.
#pragma once
#include <string>

#include "engine/base/members.h"

namespace corvantis {

struct BuildManifest {
  static constexpr const char* typeName = "BuildManifest";
  static void Describe(engine::Members<BuildManifest>& members);

  std::string scmCommitId, buildNumber;
  std::string buildStartTime;  // begins with 2021-03-05 or 3/5/2021

  std::string FullVersion() const;  // "v0.210305.123a-cb"
};

namespace Version {

// What the menu shows, and what servers and reports are told. Without a manifest a fixed one.
std::string GetBuildVersion();
std::string Short();  // "1.123"; empty without a manifest

}  // namespace Version
}  // namespace corvantis
