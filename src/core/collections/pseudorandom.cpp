#include "core/collections/pseudorandom.h"
