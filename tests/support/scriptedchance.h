// Puts a random source in place whose draws are given in advance, for the length of a test.
#pragma once
#include <deque>
#include <memory>
#include <utility>

#include "engine/base/chance.h"

class ScriptedChance {
 public:
  // Each draw takes the next fraction of 0..1, whatever it is drawn for.
  explicit ScriptedChance(std::deque<double> draws)
      : source_(std::make_shared<Source>(std::move(draws))), before_(engine::SetChance(source_)) {}
  ~ScriptedChance() { engine::SetChance(before_); }
  ScriptedChance(const ScriptedChance&) = delete;
  ScriptedChance& operator=(const ScriptedChance&) = delete;

  size_t Left() const { return source_->draws.size(); }

 private:
  struct Source : engine::RandomSource {
    explicit Source(std::deque<double> draws) : draws(std::move(draws)) {}
    uint32_t Next() override {
      const double draw = draws.at(0);
      draws.pop_front();
      return static_cast<uint32_t>(draw * 4294967295.0);
    }
    std::deque<double> draws;
  };
  std::shared_ptr<Source> source_;
  std::shared_ptr<engine::RandomSource> before_;
};
