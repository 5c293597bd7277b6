// The programs that draw meshes and sprites, made from the surfaces that are defined by name.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/gl/program.h"
#include "engine/graphics/material.h"

namespace engine {

struct DefinedShader {
  Shader shader;
  int revision = 0;
};
const DefinedShader* FindShader(std::string_view name);

// Texture units of all programs.
enum TextureUnit { IMAGE_UNIT, OBJECTS_UNIT, POINTS_UNIT, MASK_UNIT, FIRST_FREE_UNIT };

struct SurfaceProgram {
  Program program;
  std::vector<ValueName> objectValues;
  int revision;
  GLint matrix, first, stride, options;

  SurfaceProgram(const Shader& shader, int revision, bool isMasked);
};

class SurfacePrograms {
 public:
  // One that isn't defined or can't be compiled is reported once, and "plain" takes its place. Who has a program keeps
  // it when the name is defined again.
  std::shared_ptr<const SurfaceProgram> Get(const std::string& shader, bool isMasked);

 private:
  std::map<std::pair<std::string, bool>, std::shared_ptr<const SurfaceProgram>> programs_;
};

// For each object: three rows of its transform, its colour, its part of the texture, its own values, its mask.
inline constexpr int OBJECT_TEXELS = 5, MASK_TEXELS = 4;

}  // namespace engine
