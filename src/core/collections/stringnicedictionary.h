// Texts by text. In XML documents it is a row of "key" and "value" elements.
#pragma once
#include <string>

#include "core/collections/nicedictionary.h"

namespace corvantis {

using StringNiceDictionary = NiceDictionary<std::string, std::string>;

}  // namespace corvantis
