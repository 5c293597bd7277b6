// For the headers of described classes that many files include: only the source that describes them needs type.h.
#pragma once

namespace engine {

template <class T>
class Members;

}  // namespace engine
