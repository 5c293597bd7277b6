// A bug report. Nothing in it names the player's machine.
#pragma once
#include <string>
#include <vector>

#include "engine/base/members.h"
#include "engine/base/routine.h"

namespace engine {
struct Picture;
}

namespace corvantis {

struct SystemDataEntry {
  static constexpr const char* typeName = "SystemDataEntry";
  static void Describe(engine::Members<SystemDataEntry>& members);

  std::string name, value;
};

struct SystemData {
  static constexpr const char* typeName = "SystemData";
  static void Describe(engine::Members<SystemData>& members);

  std::vector<SystemDataEntry> entries;
};

struct ReportedLine {
  static constexpr const char* typeName = "ReportedLine";
  static void Describe(engine::Members<ReportedLine>& members);

  std::string severity;  // always empty; the server expects it
  std::string condition, stacktrace;
};

struct ErrorData {
  static constexpr const char* typeName = "ErrorData";
  static void Describe(engine::Members<ErrorData>& members);

  // The system, the log and the last save as they are now. The picture may be empty.
  static ErrorData Gather(const engine::Picture& screen);

  SystemData systemData;
  std::string userData;    // always empty; the server expects it
  std::string screenshot;  // a JPEG in Base64
  std::vector<ReportedLine> log;
  std::string userDescription;
  std::string lastSave;
};

struct ReportOutcome {
  bool isOk = false;
  std::string file;  // where it was written; empty for one that was sent
};

// To `bugReportServer`, or without one into the player's folder.
engine::Routine SendReport(ErrorData report, ReportOutcome& outcome);

}  // namespace corvantis
