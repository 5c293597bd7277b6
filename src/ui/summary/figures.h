// The summary's table.
#pragma once
#include <string>
#include <vector>

namespace corvantis {

class Statistics;

struct Figure {
  enum class Kind { PLAIN, BAD, MAIN, SECTION, TOTAL };  // the last two begin with a line

  std::string key;  // without "text.descriptions."
  std::string value;
  Kind kind = Kind::PLAIN;
};

// While the duty is being settled: salaries and profit are the level's of that moment.
std::vector<Figure> FiguresOfDuty(const Statistics& duty);
std::vector<Figure> FiguresOfGame(const Statistics& all);
// 0 to 100.
float EfficiencyPercent(const Statistics& statistics);
// "+4", "−2.5"
std::string GetPointsString(float points);

}  // namespace corvantis
