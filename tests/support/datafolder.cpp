#include "support/datafolder.h"

std::filesystem::path DataFolder() { return DATA_FOLDER; }
