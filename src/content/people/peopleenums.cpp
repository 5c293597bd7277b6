#include "content/people/peopleenums.h"

#include "core/collections/random.h"

namespace corvantis {
namespace {

template <class E>
E AnyButNone() {
  return static_cast<E>(1 + RandomIndex(EnumeratorsOf(E{}).size() - 1));
}

}  // namespace

Race RandomRace() { return AnyButNone<Race>(); }
Age RandomAge() { return AnyButNone<Age>(); }
Sex RandomSex() { return AnyButNone<Sex>(); }

}  // namespace corvantis
