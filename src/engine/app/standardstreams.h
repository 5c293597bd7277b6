#pragma once

namespace engine {

// Whoever started the program may be gone before it. Then what it still tells them is lost, but doesn't end it. Streams
// that it was started without lead nowhere, or the next opened files would take their numbers and hold the log.
// To be called before anything else.
void SecureStandardStreams();

}  // namespace engine
