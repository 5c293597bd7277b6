// Where a routine leaves its result for the one that waits for it:
//   RoutineResponse<District*> found;
//   co_await FindDistrict(found);
//   if (found.responseObject) …
// Copies share the result, so that it may be handed over by value. Without one it stays the type's default.
#pragma once
#include <memory>

namespace corvantis {

template <class T>
class RoutineResponse {
  std::shared_ptr<T> result_ = std::make_shared<T>();

 public:
  T& responseObject = *result_;
};

}  // namespace corvantis
