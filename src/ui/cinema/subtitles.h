// What is said in a film, and when: data/Films/<name>.xml. Both of its forms share it.
#pragma once
#include <string>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct SubtitleData {
  static constexpr const char* typeName = "SubtitleData";
  static void Describe(engine::Members<SubtitleData>& members);

  std::string key;
  float timeStart = 0, timeEnd = 0;
  std::string voice;  // who says it, for tools/sounds
};

struct SubtitleDataToCutscene {
  static constexpr const char* typeName = "subtitles";
  static void Describe(engine::Members<SubtitleDataToCutscene>& members);

  // Without lines where the file can't be read, which is logged.
  static SubtitleDataToCutscene Of(const std::string& film);
  std::string KeyAt(float time) const;  // empty between the lines

  std::vector<SubtitleData> subtitleDatas;
};

}  // namespace corvantis
