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

// While the duty is being settled: salaries are the level's of that moment. The rows of money add up to what the
// account did since the duty began.
std::vector<Figure> FiguresOfDuty(const Statistics& duty);
std::vector<Figure> FiguresOfGame(const Statistics& all);
// "93.59%"
std::string EfficiencyText(const Statistics& statistics);
// "4", "-2.5"
std::string ReputationText(float points);
// "+4", "-2.5"
std::string GetPointsString(float points);

}  // namespace corvantis
