#pragma once

namespace citydata {

// Lets the library read .bz2 files. Its own reader ends too soon where the last of several streams is short: parallel
// packers write such files.
void RegisterBunzip2();

}  // namespace citydata
