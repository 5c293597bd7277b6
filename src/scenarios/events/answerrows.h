// Tables with a row for each answer to one question: structs whose first member is `answer`.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/text/format.h"

namespace corvantis {

template <class Table>
std::vector<std::string> AnswersOf(const Table& table) {
  std::vector<std::string> answers;
  for (const auto& row : table) answers.emplace_back(row.answer);
  return answers;
}

// Null, and logged, for an answer that the table doesn't know.
template <class Table>
const auto* FindRow(const Table& table, std::string_view answer) {
  const auto found = std::ranges::find_if(table, [&](const auto& row) { return row.answer == answer; });
  if (found != std::end(table)) return &*found;
  engine::LogError(engine::Format("No value: {0} in dictionary", answer));
  return static_cast<decltype(&*found)>(nullptr);
}

// The first row stands in for it.
template <class Table>
const auto& RowOf(const Table& table, std::string_view answer) {
  const auto* row = FindRow(table, answer);
  return row ? *row : *std::begin(table);
}

// It brings nothing.
template <class Table>
auto RowOrNone(const Table& table, std::string_view answer) {
  const auto* row = FindRow(table, answer);
  return row ? *row : std::remove_cvref_t<decltype(*row)>{};
}

// An answer that tells how many there are.
struct CountAnswer {
  std::string_view answer;
  int least, most;

  int Draw() const { return engine::RandomRange(least, std::max(least, most) + 1); }
};

}  // namespace corvantis
