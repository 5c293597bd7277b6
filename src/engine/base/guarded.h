// Calls code of others: what it throws is logged, and the caller goes on with the rest.
#pragma once
#include <exception>

#include "engine/base/log.h"

namespace engine {

template <class Call>
void Guarded(Call&& call) {
  try {
    call();
  } catch (const std::exception& failure) {
    LogException(failure);
  }
}

}  // namespace engine
