#pragma once
#include <memory>
#include <vector>

namespace corvantis {

class PersonResource;
class ProgressData;

// Tops up the people for hire, kind by kind; nobody is taken off the list. A larger city offers more.
void RefillStaffShop(std::vector<std::shared_ptr<PersonResource>>& forHire, const ProgressData& unlocked, int citySize);

}  // namespace corvantis
