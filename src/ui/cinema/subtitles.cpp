#include "ui/cinema/subtitles.h"

#include <ranges>

#include "engine/data/shipped.h"

namespace corvantis {

void SubtitleData::Describe(engine::Members<SubtitleData>& m) {
  using S = SubtitleData;
  m("key", &S::key)("timeStart", &S::timeStart)("timeEnd", &S::timeEnd)("voice", &S::voice);
}

void SubtitleDataToCutscene::Describe(engine::Members<SubtitleDataToCutscene>& m) {
  m("subtitleDatas", &SubtitleDataToCutscene::subtitleDatas).XmlFlat().XmlItem<SubtitleData>("line");
}

SubtitleDataToCutscene SubtitleDataToCutscene::Of(const std::string& film) {
  return engine::ReadShipped<SubtitleDataToCutscene>("Films/" + film + ".xml");
}

std::string SubtitleDataToCutscene::KeyAt(float time) const {
  for (const SubtitleData& line : subtitleDatas | std::views::reverse)  // one gives way to the next
    if (line.timeStart < time && time < line.timeEnd) return line.key;
  return {};
}

}  // namespace corvantis
