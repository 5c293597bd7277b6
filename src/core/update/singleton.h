// A service without a place in a scene, made when it is first asked for, by whatever thread.
#pragma once

namespace corvantis {

template <class T>
class Singleton {
 public:
  // A constructor that fails passes its exception on, and the next call tries again.
  static T& instance() {
    static T one;
    return one;
  }
};

}  // namespace corvantis
