/*
 * Sums up a list of problems for its callers: whether it holds errors, its text, its entries in
 * the log, or an exception.
 */
#include "engine/data/problem.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

bool HasErrors(const Problems& problems) {
  return std::any_of(problems.begin(), problems.end(), [](const Problem& p) { return p.level != LogLevel::WARNING; });
}

std::string ToText(const Problems& problems) {
  std::string text;
  for (const Problem& problem : problems) text += (text.empty() ? "" : "\n") + problem.text;
  return text;
}

void Log(const Problems& problems) {
  for (const Problem& problem : problems)
    if (problem.level == LogLevel::WARNING)
      LogWarning(problem.text);
    else
      LogError(problem.text);
}

void BearOtherVersions(Problems problems) {
  // An empty list passes as well. Once a single problem is of another kind, nothing is logged, and
  // the exception names only problems of that kind.
  if (std::ranges::all_of(problems, &Problem::isOfOtherVersion)) return Log(problems);
  std::erase_if(problems, [](const Problem& problem) { return problem.isOfOtherVersion; });
  throw std::invalid_argument(ToText(problems));
}

}  // namespace engine
