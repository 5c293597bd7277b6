// The summary's table.
#pragma once
#include <string>
#include <vector>

namespace corvantis {

class Statistics;

struct Figure {
  enum class Kind { PLAIN, BAD, MAIN, SECTION, TOTAL };  // the last two stand below a line

  std::string key;  // without "text.descriptions."
  std::string value;
  Kind kind = Kind::PLAIN;
};

// To be called while the duty is being settled: the rows of money add up to what the balance has changed by since it
// began.
std::vector<Figure> FiguresOfDuty(const Statistics& duty);
std::vector<Figure> FiguresOfGame(const Statistics& all);
// "93.59%"
std::string EfficiencyText(const Statistics& statistics);
// "4", "-2.5"
std::string ReputationText(float points);
// "+4", "-2.5"
std::string GetPointsString(float points);

}  // namespace corvantis
