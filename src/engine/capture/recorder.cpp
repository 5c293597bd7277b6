/*
 * Runs a routine while enabled that takes a picture at the end of each frame and hands it to a job
 * to be saved. The recorder enabled last sets the time step that Step gives.
 */
#include "engine/capture/recorder.h"

#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/graphics/picturefile.h"
#include "engine/graphics/renderer.h"
#include "engine/jobs/jobs.h"
#include "engine/text/format.h"

namespace engine {

void Recorder::Describe(Members<Recorder>& m) {
  m.Base<Component>()("filePrefix", &Recorder::filePrefix)("extension", &Recorder::extension);
  m("framerate", &Recorder::framerate)("fileNo", &Recorder::fileNo);
}

void Recorder::Enabled() {
  if (!Renderer::Exists() || framerate <= 0) return LogError("Recording needs a picture and a frame rate");
  recording_ = this;
  StartRoutine(Record());
}

void Recorder::Disabled() {
  // Another recorder may have taken over since; its time step must stay.
  if (recording_ == this) recording_ = nullptr;
  StopRoutines();
}

Routine Recorder::Record() {
  while (true) {
    co_await EndOfFrame();
    const std::filesystem::path file = Format("{0}{1:00000}{2}", filePrefix, fileNo++, extension);
    // Take runs here, while the capture is being made and the frame is still at its end; only the
    // saving is left to the job.
    Jobs::Current().Post([file, picture = Take()] { SavePicture(file, picture); }, JobKind::COMPUTING);
  }
}

}  // namespace engine
